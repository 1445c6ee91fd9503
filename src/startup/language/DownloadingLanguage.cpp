// What is seen while a voice is on its way, all in the language that is coming: the screen with the bar, and over it
// the question whether to wait. LanguageChoice opens and closes both.
#include <algorithm>
#include <utility>

#include "content/locale/ArabicLanguageController.h"
#include "content/packs/AssetDeliveryController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Picture.h"
#include "startup/language/LanguageChoice.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {

constexpr float RefreshEvery = 0.25f, PopSeconds = 0.3f, AnswerAfter = 0.4f;

class DownloadingLanguage : public Component {
protected:
    void created() override {
        code_ = LanguageChoice::Instance().chosen();
        write(*letter_, textIn(code_, "txt_Letter"), code_);
        show("txtReadyBundle", 0);
        callEvery("ChangeDownloadingText", RefreshEvery, RefreshEvery,
                  [this] { show("txtDownloadingBundle", AssetDeliveryController::Instance().downloadingProgress); });
        onTap(*close_, Tap, [] { LanguageChoice::Instance().tell(Happening::Cancel); });
    }

    void frame() override {
        makeWayForQuestion();
        offerClosing();
    }

private:
    void makeWayForQuestion() {
        const bool isAsking = LanguageChoice::Instance().isAsking();
        if (std::exchange(isAsking_, isAsking) != isAsking) fadeTo(*board_, isAsking ? 0 : 1, PopSeconds);
    }

    void offerClosing() {
        const bool canClose = stepAfter(LanguageChoice::Instance().phase(), Happening::Cancel).has_value();
        Node& button = close_->node();
        if (canClose == button.isSwitchedOn()) return;
        button.setActive(canClose);
        if (!canClose) return;
        growIn(button, PopSeconds);
        node().need<ExplicitKeyboardNavigation>().SelectFirstSelectableAfterDelay(PopSeconds);
    }

    void show(std::string_view message, float percent) {
        write(*message_, textIn(code_, message), code_);
        const std::string plain = std::to_string(int(std::clamp(percent, 0.f, 100.f)));
        // Tamil and Malayalam numerals are not written digit by digit.
        const bool isWestern = code_ == "TA" || code_ == "ML";
        const std::string digits = isWestern ? plain : ArabicLanguageController::ValueChangeLocaleWise(plain, code_);
        percentage_->setText(digits + "%", plain + "%");
        valueTo(node(), bar_->fill, percent / 100, RefreshEvery, [this](float part) {
            bar_->fill = part;
        }).ease(Ease::Linear);
    }

    Child<Node> board_{this, "WindowContent/Board"};
    Child<Text> message_{this, "WindowContent/Board/downloadingContent"};
    Child<Text> percentage_{this, "WindowContent/Board/downloadingProgress"};
    Child<Text> letter_{this, "WindowContent/Board/Bubble/Letter"};
    Child<Picture> bar_{this, "WindowContent/Board/Bar/Fill"};
    Child<Button> close_{this, "WindowContent/Board/closeButton"};
    std::string code_;
    bool isAsking_ = false;
};

class SlowInternetConnectionErrorPopup : public Component {
public:
    void onBackClick() { answer(Happening::Dismissed); }

protected:
    void created() override {
        const std::string& code = LanguageChoice::Instance().chosen();
        write(*title_, textIn(code, "txtInternetIssue"), code);
        write(wait_->node().need<Text>("Text"), textIn(code, "txt_wait"), code);
        write(skip_->node().need<Text>("Text"), continueIn(code, "txt_EnglishWord"), code);
        const bool isHideWaitBtn = LanguageChoice::Instance().phase() == Phase::AskingAgain;
        wait_->node().setActive(!isHideWaitBtn);
        close_->node().setActive(isHideWaitBtn);
        answerWith(*wait_, Happening::Wait);
        answerWith(*skip_, Happening::Skip);
        answerWith(*close_, Happening::Dismissed);
    }

private:
    void answerWith(Button& button, Happening happening) {
        onTap(button, Tap, [=, this] { call("answer", AnswerAfter, [=, this] { answer(happening); }); });
    }
    void answer(Happening happening) {
        LanguageChoice::Instance().tell(happening);
        closeLanguageScreen(node());
    }

    Child<Text> title_{this, "WindowContent/txtTitle"};
    Child<Button> wait_{this, "WindowContent/Answers/btn_Wait"};
    Child<Button> skip_{this, "WindowContent/Answers/btn_Skip"};
    Child<Button> close_{this, "WindowContent/btnClose"};
};

const ComponentType<DownloadingLanguage> downloadType{"DownloadingLanguage"};
const ComponentType<SlowInternetConnectionErrorPopup> questionType{"SlowInternetConnectionErrorPopup"};

// The back key closes the question, but never a download that runs.
bool back(const std::string& top) {
    if (LanguageChoice::Instance().phase() == Phase::Resting) return false;
    auto* question = StackManager::Instance().PeekScreen()->get<SlowInternetConnectionErrorPopup>();
    if (question) question->onBackClick();
    return question || top == "DownloadingLanguage";
}
const Registered<BackKeyRow> row{{BackKeyRow::AnyScreen - 1, &back}};

} // namespace
} // namespace abacoro::startup
