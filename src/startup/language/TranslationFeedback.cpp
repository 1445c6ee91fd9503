// A grown-up tells us of a wrong translation. Thanks come only when the message has arrived; otherwise it stays in its
// field, to be sent again.
#include "data/Addresses.h"
#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/forms/TextField.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {

constexpr const char* Path = "/Kids_Comments/usercomments_kids.php";
constexpr float ThanksSeconds = 3, CloseAfter = 0.1f, PopSeconds = 0.3f, Idle = 0.5f;

class translationFeedback : public Component {
protected:
    void created() override {
        field_->changed.subscribe(*this, [this](const std::string&) { showSendButton(); });
        onTap(*this, *send_, [this] { PostUserFeedback(); });
        onTap(*this, *close_, [this] { CloseCall(CloseAfter); });
        showSendButton();
    }

private:
    void showSendButton() {
        send_->interactable = !isSending_ && field_->text().find_first_not_of(" \t\n") != std::string::npos;
        send_->node().setOpacity(send_->interactable ? 1 : Idle);
        sending_->setActive(isSending_);
    }

    void PostUserFeedback() {
        isSending_ = true;
        trouble_->setActive(false);
        showSendButton();
        const std::vector<Device::Field> form{{"feedback", field_->text()},
                                              {"appname", "Abacoro"},
                                              {"language", currentLanguage()},
                                              {"appversion", Device::fact("version")},
                                              {"platform", "Google"}};
        Device::request(*this, address("translationFeedback") + Path, form,
                        [this](const Device::Answer& answer) { onAnswer(answer); });
    }

    void onAnswer(const Device::Answer& answer) {
        isSending_ = false;
        showSendButton();
        Node& notice = answer.ok() ? *thankYou_ : *trouble_;
        notice.setActive(true);
        notice.setScale(0);
        scaleTo(notice, 1, PopSeconds).ease(Ease::OutBack);
        if (!answer.ok()) return log("the translation report was not taken: status " + std::to_string(answer.status));
        form_->setActive(false);
        CloseCall(ThanksSeconds);
    }

    void CloseCall(float after) {
        call("CloseCall", after, [this] { closeIfOnTop(node()); });
    }

    Child<Node> form_{this, "WindowContent/Form"};
    Child<TextField> field_{this, "WindowContent/Form/InputField"};
    Child<Button> send_{this, "WindowContent/Form/sendButton"};
    Child<Node> sending_{this, "WindowContent/Form/sending"};
    Child<Node> trouble_{this, "WindowContent/Form/trouble"};
    Child<Node> thankYou_{this, "WindowContent/thankYou"};
    Child<Button> close_{this, "WindowContent/btnClose"};
    bool isSending_ = false;
};

const ComponentType<translationFeedback> type{"translationFeedback"};

} // namespace
} // namespace abacoro::startup
