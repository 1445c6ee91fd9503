// The invitations to rate the app on its store page, and their two small relatives. Of these the app opens
// "RateForGame" and "Animatedgifs_Popup".
#include "base/InputController.h"
#include "content/locale/LocalizationExtention.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/GrownUpTaps.h"
#include "core/navigation/Leaving.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/NativeReview_Manager.h"
#include "data/ShopController.h"
#include "outreach/kit/TwoButtonPopup.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f;

void bounce(const Node& popup, const std::string& button) {
    GameUIController::Instance().Object_Scale_Animation(&popup.need("WindowContent/" + button));
}

// Takes the place of the store's own sheet. With gate="yes" the question for grown-ups comes before the store.
class RatebyBtnClick : public TwoButtonPopup {
public:
    void read(const Attributes& attributes) override { asksFirst_ = attributes.yes("gate"); }

protected:
    void activated() override {
        InputController::DisableInputForDelay(FirstBlock);
        call("EnableAnimator", WaveAfter, [this] { stars_->play("Wave"); });
        if (!asksFirst_) call("hint", HintAfter, [this] { spawn("Templates/UIScreens/checkmarkTest", *hint_); });
    }
    void onYes() override {
        if (!takesPress(Blocks)) return;
        bounce(node(), "btn_Yes");
        if (asksFirst_)
            closeAfter(RatesAfter, [] { askGrownUp(Target::AboutUsNativeReview); });
        else
            closeAfter(RatesAfter, NativeReview_Manager::OpenRateUS);
    }
    // Saying no is possible from the first moment.
    void onNo() override {
        InputController::EnableInput();
        if (!takesPress(Blocks)) return;
        bounce(node(), "btn_No");
        closeAfter(ClosesAfter, [] {
            if (Storage::getInt("GivenNumberOfStar") == 5 && Storage::getInt("NextAutoStarPopUpLaunchCount") == 0)
                Storage::set("NextAutoStarPopUpLaunchCount", LaterOpening);
        });
    }

private:
    static constexpr float FirstBlock = 2, WaveAfter = 0.5f, HintAfter = 1.08f, RatesAfter = 0.75f, ClosesAfter = 0.5f;
    static constexpr int LaterOpening = 6;

    Child<Machine> stars_{this, "WindowContent/startContainer"};
    Child<Node> hint_{this, "WindowContent/Hint"};
    bool asksFirst_ = false;
};

const Registered<GateTarget> target{{Target::AboutUsNativeReview, [] {
                                         closeGate();
                                         NativeReview_Manager::OpenRateUS();
                                     }}};

class RateUs_Game : public TwoButtonPopup {
protected:
    void onYes() override {
        if (!takesPress(0)) return;
        hand_->setActive(false);
        bounce(node(), "btn_Yes");
        call("OpenRateUS", OpensAfter, NativeReview_Manager::OpenRateUS);
        closeAfter(ClosesAfter);
    }
    void onNo() override {
        if (!takesPress(0)) return;
        bounce(node(), "btn_No");
        closeAfter(ClosesAfter);
    }

private:
    static constexpr float OpensAfter = 0.3f, ClosesAfter = 0.4f;
    Child<Node> hand_{this, "WindowContent/HandClickAnimation"};
};

// Whoever rates from here is done with the screen beneath, too.
class ReviewAndSupportPopup : public TwoButtonPopup {
protected:
    void onYes() override {
        if (!takesPress(0)) return;
        closeAfter(0, [] {
            NativeReview_Manager::OpenRateUS();
            if (StackManager::Instance().GetPeekScreenName() != "MainScreen")
                StackManager::Instance().OnBackButtonPressed(true);
        });
    }
};

// The maker's pages on two sites for animated pictures; each button bears the name of its site.
class AnimatedGifsPopupScript : public Component {
protected:
    void created() override {
        for (LeadsTo* site : node().allInChildren<LeadsTo>()) {
            LocalizationExtention::setText(site->node().need<Text>("Text"), hostOf(site->link()));
            site->instead = [this, site = Ref<LeadsTo>(site)] { OnAnimatedGifsButtonClicked(*site); };
        }
        close_->clicked.subscribe(*this, [this] {
            if (bouncesAtTap(close_->node(), Blocks)) closeAfter(ActsAfter);
        });
    }

private:
    static constexpr float LinkBlocks = 1, ActsAfter = 0.4f, ClosesAfterLink = 0.2f;

    static std::string hostOf(const std::string& link) {
        const std::size_t slashes = link.find("//"), from = slashes == link.npos ? 0 : slashes + 2;
        return link.substr(from, link.find('/', from) - from);
    }

    void OnAnimatedGifsButtonClicked(const LeadsTo& site) {
        if (!bouncesAtTap(site.node(), LinkBlocks) || !isOnlineElseTell()) return;
        call("openURL", ActsAfter, [url = site.link()] { leaveBy(url); });
        closeAfter(ActsAfter + ClosesAfterLink);
    }

    void closeAfter(float delay) {
        call("close", delay, [this] { closeIfOnTop(node()); });
    }

    Child<Button> close_{this, "WindowContent/btnClose"};
};

// A small banner with the name of the studio.
class SpotAdsTrelvo : public Component {
protected:
    void activated() override {
        LocalizationExtention::setFormattedTextWithID(*txtQnApp, "txtTeamName", {"###", "Quenvale"});
        close_->clicked.subscribe(*this, [this] {
            if (takesTap(node())) closeIfOnTop(node());
        });
    }

private:
    Child<Text> txtQnApp{this, "WindowContent/txtQnApp"};
    Child<Button> close_{this, "WindowContent/btnClose"};
};

const ComponentType<RatebyBtnClick> rateType{"RatebyBtnClick"};
const ComponentType<RateUs_Game> rateUsType{"RateUs_Game"};
const ComponentType<ReviewAndSupportPopup> supportType{"ReviewAndSupportPopup"};
const ComponentType<AnimatedGifsPopupScript> gifsType{"AnimatedGifsPopupScript"};
const ComponentType<SpotAdsTrelvo> bannerType{"SpotAdsTrelvo"};

} // namespace
} // namespace abacoro::outreach
