// What the home screen offers by itself: the choice of digits, a language that has come, a hand at the gear, the news
// of a certificate.
#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleManager.h"
#include "content/packs/Voice.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "data/CertificatesManager.h"
#include "data/Counters.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "hub/MainMenu.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {

constexpr float NumberHelpBlock = 1, NumberHelpAfter = 0.3f, HandAfter = 0.1f, CertificateAfter = 1,
                MeadowLeaves = 0.5f, LanguageAfter = 0.3f;

class HelpFlows : public Component {
protected:
    void created() override {
        HomeCues::OnNumberHelpDue.subscribe(*this, &HelpFlows::CallNumberHelp);
        HomeCues::OnCharacterIntroDue.subscribe(*this, &HelpFlows::EnableChracterIntroFlow);
    }
    void activated() override {
        LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { CallNumberHelp(); });
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, &HelpFlows::onScreenChanged);
    }

private:
    // Nor is a screen about to open: what is offered would lie over that one.
    static bool isOnTop() { return MainMenu::Instance().isOnTop() && !GameUIController::Instance().actsSoon(); }

    void onScreenChanged(bool, const std::string&) {
        stop("showCertificateUnlockPopup");
        if (isCertificateDue()) start("showCertificateUnlockPopup", showCertificateUnlockPopup());
        cancelCalls("ShowLanguageDownloadedScreen");
        call("ShowLanguageDownloadedScreen", LanguageAfter, ShowLanguageDownloadedScreen);
    }

    // A voice that came too late for its own screen. On later launches the start of the app offers it.
    static void ShowLanguageDownloadedScreen() {
        if (launches() == 1 && isOnTop() && Voice::IsLanguageReady())
            StackManager::Instance().SpawnUIScreen("PreferedLangugaeDownloadedPopup");
    }

    void CallNumberHelp() {
        const bool isDue = ArabicLanguageController::IsNumberLocalized() && Storage::getInt(keys::DigitsOffered) == 0 &&
                           Storage::getInt(keys::NewcomersHelp) > 1;
        if (!isDue || !isOnTop()) return;
        InputController::DisableInputForDelay(NumberHelpBlock);
        cancelCalls("showlocalizationhelp");
        call("showlocalizationhelp", NumberHelpAfter, [] {
            if (isOnTop()) StackManager::Instance().SpawnUIScreen("SelectNumber");
        });
    }

    // Every second launch a hand points at the gear, until a grown-up has been there.
    void EnableChracterIntroFlow() {
        figures_->introductionsDue.raise();
        for (const char* key : {keys::FewStarsGiven, keys::StorePageOpened, keys::SettingsOpened})
            if (Storage::getInt(key) != 0) return;
        if (launches() % 2 != 0) return;
        if (GameDataManager::Instance().IsRateUsFlowEnable())
            call("showHandAnim", HandAfter, [] { MainMenu::Instance().sideButtons().showHandAnim(); });
    }

    static bool isCertificateDue() {
        return StackManager::Instance().isBackFromGamePlay && isOnTop() &&
               CertificatesManager::Instance().newsFor(News::AtHome);
    }
    // A child who has chosen the next game by now is told after that one.
    Routine showCertificateUnlockPopup() {
        co_await seconds(CertificateAfter);
        if (GameUIController::Instance().isCovered) { // its entrance is to be seen
            co_await until([] { return !GameUIController::Instance().isCovered; });
            co_await seconds(MeadowLeaves);
        }
        if (!isCertificateDue()) co_return;
        StackManager::Instance().isBackFromGamePlay = false;
        StackManager::Instance().SpawnUIScreen("CertificateGotMaskPopup");
    }

    Child<HubLife> figures_{this, "SafeArea/Life"};
};

const ComponentType<HelpFlows> type{"HelpFlows"};

} // namespace
} // namespace abacoro::hub
