// Small parts that any template may use.
#include "base/InputController.h"
#include "base/Stage.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"

namespace abacoro::hub {
namespace {

// The dots behind a caption such as "Loading". When they go, the wait is over and the input gate opens.
class LoadingText : public Component {
protected:
    void activated() override {
        callEvery("step", 1, 1, [this] { dots_->setText(std::string(++count_ % 4, '.')); });
    }
    void deactivated() override {
        cancelCalls("step");
        count_ = 0;
        dots_->setText("");
        if (!InputController::canInput()) InputController::EnableInput();
    }

private:
    Child<Text> dots_{this, ""};
    std::size_t count_ = 0;
};

// Of the share signs of several systems it shows the one that this app uses.
class ShareButtonAnimation : public Component {
protected:
    void activated() override { AndroidButton->setActive(true); }

private:
    Child<Node> AndroidButton{this, "AndroidButton"};
};

// A help button with a tapping hand, which is there only while the home screen is on top.
class ManageHandOnOffStatus : public Component {
protected:
    void activated() override {
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string& screenName) {
            HelpButton->setActive(screenName.find("MainScreen") != std::string::npos);
        });
    }

private:
    Child<Node> HelpButton{this, "HelpButton"};
};

const ComponentType<ManageHandOnOffStatus> helpType{"ManageHandOnOffStatus"};
const ComponentType<LoadingText> dotsType{"LoadingText"};
const ComponentType<ShareButtonAnimation> shareType{"ShareButtonAnimation"};

} // namespace
} // namespace abacoro::hub
