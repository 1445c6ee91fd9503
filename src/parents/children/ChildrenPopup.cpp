#include "parents/children/ChildrenPopup.h"

#include "base/InputController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "stage/scene/Template.h"

namespace abacoro::parents {
namespace {
const ComponentType<DeleteQuestion> questionType{"DeleteQuestion"};

// Until a popup is out of sight a second tap must not reach what lies below, and it would take the frame along.
constexpr float WhileItLeaves = 0.5f;
} // namespace

void ChildrenPopup::created() {
    Popup::created();
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
        ExplicitKeyboardNavigation& keys = node().need<ExplicitKeyboardNavigation>();
        if (StackManager::isOnTop(node()))
            keys.SelectFirstSelectableAfterDelay(WhileItLeaves);
        else
            keys.cancelCalls();
    });
}

void ChildrenPopup::onCloseButton() {
    if (takesPress()) close();
}

void ChildrenPopup::close() {
    if (!StackManager::isOnTop(node())) return;
    InputController::DisableInputForDelay(WhileItLeaves);
    StackManager::Instance().OnBackButtonPressed(true);
}

Node* ChildrenPopup::openScreen(const std::string& screen) { return StackManager::Instance().SpawnUIScreen(screen); }

void DeleteQuestion::created() {
    ChildrenPopup::created();
    node().need<Button>("WindowContent/Question/btn_No").clicked.subscribe(*this, [this] {
        if (takesPress()) close();
    });
    node().need<Button>("WindowContent/Question/btn_Yes").clicked.subscribe(*this, [this] {
        if (!takesPress()) return;
        if (onYes) onYes();
        close();
    });
}

} // namespace abacoro::parents
