#include "modes/racefishshop/race/PlayerSelectionHandler.h"

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "data/ConstantData.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::race {
namespace {
const ComponentType<PlayerSelectionHandler> type{"PlayerSelectionHandler"};

constexpr const char* ChoiceKey = "SelectedPlayerIndex";
constexpr int Count = int(Friends.size());
constexpr std::array IdleMaxima{5, 5, 13, 13}; // plain clips until a friend begins to show off
constexpr std::array<std::string_view, 4> Extras{"Hi", "Horn", "Like_Car", "Thumbs_Up"};
constexpr float PickBlocks = 0.5f, LeavesIn = 0.85f, DropEvery = 0.1f, DropFrom = 700, DropSeconds = 0.7f;
constexpr Vec2 BesideTheArrow{50, 0};

int choice() {
    const int stored = Storage::getInt(ChoiceKey);
    return stored >= 0 && stored < Count ? stored : 0;
}
} // namespace

void PlayerSelectionHandler::created() {
    for (int i = 0; i < Count; ++i) {
        players_->child(i).need<Button>().clicked.subscribe(*this, [this, i] { OnPlayerSelected(i); });
        car(i).played.subscribe(*this, [this, i](std::string_view clip) { goOn(i, clip); });
    }
    start_->clicked.subscribe(*this, [this] {
        if (!InputController::canInput() || isLeaving_) return;
        startPressed.raise();
        ForceQuit();
    });
}

void PlayerSelectionHandler::activated() {
    isLeaving_ = false;
    idleMaxima_ = IdleMaxima;
    ExtentionMenthods::Shuffle(idleMaxima_, world().decoration);
    for (int i = 0; i < Count; ++i) players_->child(i).setActive(false);
    start(dropGarages());
    hints_.after(ConstantData::HintDelay, [this] { hand_.tap(start_->node(), BesideTheArrow); });
}

Routine PlayerSelectionHandler::dropGarages() {
    for (int i = 0; i < Count; ++i) {
        co_await seconds(DropEvery);
        Node& garage = players_->child(i);
        garage.setAnchored({garage.anchored().x, DropFrom});
        garage.setActive(true);
        moveYTo(garage, 0, DropSeconds).ease(Ease::OutBounce);
        speech_.effect("ObjectPopSound", DropSeconds / 3);
        mark(i);
    }
}

void PlayerSelectionHandler::mark(int index) {
    Machine& garage = players_->child(index).need<Machine>();
    if (index == choice() || garage.state() != "Plain") garage.play(index == choice() ? "CarSelect" : "Plain");
    car(index).play("Car_Idle");
}

void PlayerSelectionHandler::OnPlayerSelected(int index) {
    if (isLeaving_) return;
    InputController::DisableInputForDelay(PickBlocks);
    AudioManager::Instance().PlayGameplayClickSound();
    Storage::set(ChoiceKey, index);
    for (int i = 0; i < Count; ++i) mark(i);
    const bool shouts = drawForShow(0, 1);
    const Friend& driver = car(index).driver();
    car(index).play(shouts ? "Lets_Go" : "Wroom");
    speech_.say(sounds().find(shouts ? driver.go : driver.wroom));
}

void PlayerSelectionHandler::goOn(int index, std::string_view after) {
    int& count = idleCounts_[std::size_t(index)];
    if (after != "Car_Idle") return car(index).play("Car_Idle");
    if (count < idleMaxima_[std::size_t(index)]) {
        ++count;
        return car(index).play("Car_Idle");
    }
    const std::string_view extra = anyForShow(Extras);
    if (extra == "Horn") speech_.effect(car(index).driver().horn);
    car(index).play(extra);
}

void PlayerSelectionHandler::ForceQuit() {
    if (!isLeaving_) start(OnClose());
}

Routine PlayerSelectionHandler::OnClose() {
    isLeaving_ = true;
    hints_.stop();
    hand_.hide();
    GameUIController::Instance().Object_Scale_Animation(&start_->node());
    AudioManager::Instance().PlayGameplayClickSound();
    trigger(node(), "Leave");
    co_await seconds(LeavesIn);
    node().setActive(false);
    OnGameStart.raise(CharacterType(choice()));
}

} // namespace abacoro::racefishshop::race
