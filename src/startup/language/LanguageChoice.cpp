#include "startup/language/LanguageChoice.h"

#include "base/App.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "content/packs/InternetConnectionController.h"
#include "content/packs/Voice.h"
#include "core/navigation/Notices.h"
#include "data/Keys.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {
const Registered<ScenePart> part{manager<LanguageChoice>(ScenePlace::Navigation + 50, "LanguageChoice")};
}

void LanguageChoice::choose(const std::string& code, bool isFirstLaunchDetection) {
    if (phase_ != Phase::Resting) return;
    chosen_ = code;
    before_ = currentLanguage();
    stop("offerLater"); // a newer choice overrules what waited to be offered
    Voice::ForgetReadyLanguage();
    Voice::noteFirstLaunchLanguage(isFirstLaunchDetection ? code : "");
    if (code == before_ || Voice::isThere(code))
        tell(Happening::ChosenAtHand);
    else if (!InternetConnectionController::IsInternetAvailable())
        tell(Happening::ChosenOffline);
    else
        tell(isFirstLaunchDetection ? Happening::ChosenAfarFirst : Happening::ChosenAfar);
}

void LanguageChoice::tell(Happening happening) {
    const std::optional<Step> step = stepAfter(phase_, happening);
    if (!step) return;
    phase_ = step->to;
    cancelCalls();
    if (const float limit = limitOf(phase_); limit > 0) call("TimeUp", limit, [this] { tell(Happening::TimeUp); });
    closeWhatIsOver();
    perform(step->deed);
}

void LanguageChoice::perform(Deed deed) {
    StackManager& screens = StackManager::Instance();
    switch (deed) {
    case Deed::None:
        return;
    case Deed::Fetch:
        download_ = screens.SpawnUIScreen("DownloadingLanguage");
        start("fetch", fetch());
        return;
    case Deed::Speak:
        return speak();
    case Deed::Ask:
        question_ = screens.SpawnUIScreen("SlowInternetConnectionErrorPopup");
        return;
    case Deed::TellFailure:
        return tellFailure();
    case Deed::OfferLater:
        start("offerLater", offerLater(chosen_));
        return stop("fetch");
    case Deed::GiveUp:
        return stop("fetch");
    }
}

Routine LanguageChoice::fetch() {
    co_await Voice::fetch(chosen_);
    tell(Voice::isThere(chosen_) ? Happening::Arrived : Happening::Failed);
}

Routine LanguageChoice::offerLater(std::string code) {
    co_await Voice::fetch(code);
    if (Voice::isThere(code)) Voice::noteReadyLanguage(code);
}

void LanguageChoice::speak() {
    Voice::speak(chosen_);
    // A new language begins with Western digits, and the home screen points out its own once.
    if (chosen_ != before_ && ArabicLanguageController::IsNumberLocalized()) {
        Storage::set(keys::DigitsOffered, 0);
        useOwnDigits(false);
    }
    spoken.raise();
}

// Whoever asks for the language of the device may not read the current one.
void LanguageChoice::tellFailure() {
    StackManager& screens = StackManager::Instance();
    screens.CommonPopUp();
    if (screens.GetPeekScreenName() != "CommonPopup") return;
    const std::string code = chosen_ == deviceLanguage() ? chosen_ : before_;
    const char* const id = InternetConnectionController::IsInternetAvailable() ? "txt_LanguageFailed" : offlineText();
    write(screens.PeekScreen()->need<Text>("WindowContent/HeaderText"), textIn(code, id), code);
}

// A screen over which somebody else has opened another one goes when it is on top again.
void LanguageChoice::closeWhatIsOver() {
    if (question_ && !isAsking()) closeLanguageScreen(*question_);
    if (download_ && phase_ == Phase::Resting) closeLanguageScreen(*download_);
}

} // namespace abacoro::startup
