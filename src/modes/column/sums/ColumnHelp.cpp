#include "modes/column/sums/ColumnHelp.h"

#include "content/sound/AudioManager.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/WindowTransition.h"
#include "stage/scene/Template.h"

namespace abacoro::column {
namespace {

const ComponentType<ColumnHelp> type{"ColumnHelp"};

constexpr const char* ScreenName = "CarryForwardModeHelp";
constexpr float BeginsAfter = 0.8f, CloseBlock = 1, CloseDelay = 0.5f;

} // namespace

void ColumnHelp::open(const Node& content, const ColumnSum& sum) {
    Node& screen = content.copy(GameUIController::Instance().UICanvas());
    screen.setName(ScreenName);
    StackManager::Instance().PushScreen(&screen);
    screen.setActive(true);
    OnWindowSpawned(screen);
    ColumnHelp& help = screen.need<ColumnHelp>();
    help.sheet_->show(sum, true);
    help.start(help.workThrough());
}

bool ColumnHelp::isOpen() { return StackManager::Instance().GetPeekScreenName() == ScreenName; }

void ColumnHelp::created() {
    tovikWasQuiet_ = std::exchange(tovik().isObjectiveMove, true);
    close_->clicked.subscribe(*this, [this] { CloseHelpContent(); });
}

void ColumnHelp::deactivated() {
    if (!LionFigure_GamePlay::existing()) return; // the app ends
    tovik().isObjectiveMove = tovikWasQuiet_;
    Speech(*this).hush();
}

Routine ColumnHelp::workThrough() {
    lesson_->clear();
    co_await seconds(BeginsAfter);
    co_await lesson_->workThrough();
}

void ColumnHelp::CloseHelpContent() {
    const auto close = [] {
        if (isOpen()) StackManager::Instance().OnBackButtonPressed(true);
    };
    if (GameUIController::Instance().press(close_->node(), CloseBlock, close, CloseDelay))
        AudioManager::Instance().PlayButtonClickSound();
}

} // namespace abacoro::column
