// What the home screen can do but starts nowhere by itself. A play asks for it by name: `hub-offers ShowWorksheetHelp`.
#include <map>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/game/animals/ButterflyAnim.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "data/ShopController.h"
#include "hub/MainMenu.h"
#include "hub/Motion.h"
#include "stage/base/Probe.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {

constexpr int WorksheetHints = 2;
constexpr float BubbleStays = 5, BubbleCloses = 0.4f;
constexpr float BetweenButterflies = 0.5f, ButterflyStays = 5, ButterflyGoes = 3;
constexpr float CountAfter = 0.2f, DigitGrows = 0.4f, DigitStays = 0.4f, DigitShrinks = 0.1f;
constexpr float LinkAfter = 0.5f, LanguageBlock = 1, LanguageGateAfter = 0.3f;

class HubOffers : public Component {
public:
    void ShowWorksheetHelp() {
        if (MainMenu::Instance().isOnTop() && Storage::getInt("WorksheetHelpShowTotalCount") < WorksheetHints)
            StackManager::Instance().SpawnUIScreen("WorksheetHelpPopup");
    }

    // A bubble over the gear. It closes by itself, and at once when the gear or a game is tapped.
    void ShowWaytoSupportUs() {
        Node* gear = HomeCues::button("btn-settings");
        if (!gear || WaysToSupportUs) return;
        WaysToSupportUs = spawn("Templates/Hub/Spare/WaysToSupportUs", *gear->parent());
        popIn(*WaysToSupportUs);
        cancelCalls("DisableWayToSupportUs");
        call("DisableWayToSupportUs", BubbleStays, [this] {
            if (WaysToSupportUs)
                scaleTo(*WaysToSupportUs, 0, BubbleCloses).ease(Ease::InBack).then([this] { remove(WaysToSupportUs); });
        });
    }

    // One butterfly after the other, until the home screen is hidden.
    void ButterflyAnimation() {
        stop("ButterflyAnimation");
        start("ButterflyAnimation", butterflies());
    }
    void DisplayChangeLanguageCount() {
        if (!Loading1) start(countDown());
    }
    void DelayOpenApplication(const std::string& URL) {
        call("DelayOpenApplication", LinkAfter, [URL] { ShopController::OpenExternalURL(URL); });
    }

    // The list of languages, but behind the grown-ups' question.
    void OnSelectLanguageButtonClick() {
        if (!MainMenu::Instance().takesTaps()) return;
        InputController::DisableInputForDelay(LanguageBlock);
        AudioManager::Instance().PlayButtonClickSound();
        call("callParentPop", LanguageGateAfter, [] { askGrownUp(Target::SelectLangugage); });
    }

protected:
    void activated() override {
        InputController::OnGateChanged.subscribe(*this, [this](bool isOpen) {
            if (!isOpen) remove(WaysToSupportUs);
        });
    }
    void deactivated() override {
        for (const Ref<Node>& one : {WaysToSupportUs, rightButterfly, Loading1}) remove(one);
    }

private:
    static void remove(const Ref<Node>& one) {
        if (one) one->destroy();
    }

    Routine butterflies() {
        for (;;) {
            remove(rightButterfly);
            co_await seconds(BetweenButterflies);
            rightButterfly = spawn("Templates/butterfly_parent_main", node());
            rightButterfly->setName("rightButterfly");
            rightButterfly->getInChildren<ButterflyAnim>()->GamePlayButterFly();
            co_await seconds(ButterflyStays);
            rightButterfly->getInChildren<ButterflyAnim>()->setVal();
            co_await seconds(ButterflyGoes);
        }
    }

    Routine countDown() {
        Loading1 = spawn("Templates/Hub/Spare/Loading1", node());
        co_await seconds(CountAfter);
        for (int left = 3; left > 0; --left) {
            Node& digit = Loading1->need("Text");
            digit.need<Text>().setText(std::to_string(left));
            scaleTo(digit, 1, DigitGrows).ease(Ease::OutBack);
            scaleTo(digit, 0, DigitShrinks).delay(DigitGrows + DigitStays).ease(Ease::Linear);
            co_await seconds(1);
        }
        remove(Loading1);
    }

    Ref<Node> WaysToSupportUs, rightButterfly, Loading1;
};

// On the home screen, which has it from the first time on that somebody asks.
HubOffers& hubOffers() {
    Node& home = MainMenu::Instance().node();
    HubOffers* offers = home.get<HubOffers>();
    return offers ? *offers : home.add<HubOffers>();
}

const Probe offers{"hub-offers", [](std::string_view about) -> std::string {
                       static const std::map<std::string_view, void (HubOffers::*)()> byName{
                           {"ShowWorksheetHelp", &HubOffers::ShowWorksheetHelp},
                           {"ShowWaytoSupportUs", &HubOffers::ShowWaytoSupportUs},
                           {"ButterflyAnimation", &HubOffers::ButterflyAnimation},
                           {"DisplayChangeLanguageCount", &HubOffers::DisplayChangeLanguageCount},
                           {"OnSelectLanguageButtonClick", &HubOffers::OnSelectLanguageButtonClick}};
                       constexpr std::string_view Link = "DelayOpenApplication ";
                       HubOffers& hub = hubOffers();
                       if (about.starts_with(Link))
                           hub.DelayOpenApplication(std::string(about.substr(Link.size())));
                       else if (byName.contains(about))
                           (hub.*byName.at(about))();
                       else
                           return "the home screen offers nothing of this name";
                       return {};
                   }};

} // namespace
} // namespace abacoro::hub
