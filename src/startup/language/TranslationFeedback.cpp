// A grown-up tells us of a wrong translation. Thanks come only when the message has arrived.
#include "content/locale/CurrentLanguage.h"
#include "core/sharing/FeedbackForm.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {

constexpr float ThanksSeconds = 3, CloseAfter = 0.1f, PopSeconds = 0.3f;

class translationFeedback : public Component {
protected:
    void created() override {
        form_->language = currentLanguage();
        form_->arrived.subscribe(*this, &translationFeedback::thank);
        onTap(*close_, Tap, [this] { CloseCall(CloseAfter); });
    }
    void started() override { field_->edit(); }

private:
    void thank() {
        form_->node().setActive(false);
        growIn(*thankYou_, PopSeconds);
        CloseCall(ThanksSeconds);
    }

    void CloseCall(float after) {
        call("CloseCall", after, [this] { closeLanguageScreen(node()); });
    }

    Child<FeedbackForm> form_{this, "WindowContent/Form"};
    Child<TextField> field_{this, "WindowContent/Form/InputField"};
    Child<Node> thankYou_{this, "WindowContent/thankYou"};
    Child<Button> close_{this, "WindowContent/btnClose"};
};

const ComponentType<translationFeedback> type{"translationFeedback"};

} // namespace
} // namespace abacoro::startup
