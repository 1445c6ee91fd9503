// "You have earned a certificate!", between two rounds of a game. When it goes, the game goes on. Of several, one is
// told after the other.
#include "base/InputController.h"
#include "content/locale/English.h"
#include "content/sound/AudioManager.h"
#include "core/game/GamePlayCloseHandling.h"
#include "core/game/Speech.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "data/CertificatesManager.h"
#include "rewards/certificates/Miniature.h"
#include "rewards/certificates/Ways.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

constexpr float StaysFor = 5, ClosesAfter = 0.2f, CollectBlock = 0.2f, CloseBlock = 0.9f;

class CertificateUnlockPopup : public Component {
public:
    // The dark behind them stays: if the game were seen in between, it would flash.
    void tellNext() {
        if (picture_) picture_->destroy();
        for (const char* part : {"Content", "LeftCannon", "RightCannon"}) {
            node().need(part).setActive(false);
            node().need(part).setActive(true);
        }
        stopAll();
        tell();
    }

protected:
    void created() override {
        for (Button* button : {collect_.get(), miniature_.get()})
            button->clicked.subscribe(*this, [this] { onTapped(CollectBlock); });
        close_->clicked.subscribe(*this, [this] { onTapped(CloseBlock); });
    }

    void started() override { tell(); }
    void deactivated() override { KeyboardNavigationController::updateSendNavigationEventsFlag(true); }

private:
    void tell() {
        const int number = CertificatesManager::Instance().takeNews(News::InGame);
        picture_ = placeMiniature(number, miniature_->node());
        if (picture_) writeTask(*certificateNameTxt, number, true);
        Speech speech(*this);
        speech.effect("CertificateFanfare");
        if (isEnglish()) speech.say("congratulation_you_got_a_certificate");
        start(closeAfter(StaysFor));
    }

    void onTapped(float block) {
        if (!InputController::canInput()) return;
        InputController::DisableInputForDelay(block);
        AudioManager::Instance().PlayButtonClickSound();
        start(closeAfter(ClosesAfter));
    }

    // What has opened over it meanwhile is not closed in its place.
    Routine closeAfter(float delay) {
        co_await seconds(delay);
        while (!StackManager::isOnTop(node())) co_await nextFrame();
        StackManager::Instance().OnBackButtonPressed(true);
    }

    Ref<Node> picture_;
    Child<Text> certificateNameTxt{this, "Content/Ribbon/certificateNameTxt"};
    Child<Button> collect_{this, "Content/btnCollect"}, miniature_{this, "Content/Certificate"},
        close_{this, "Content/btnClose"};
};

bool closeAndGoOn(const std::string& top) {
    if (top != "CertificateGetPopup") return false;
    StackManager::OnBeforeBack.raise();
    if (CertificatesManager::Instance().newsFor(News::InGame)) {
        StackManager::Instance().PeekScreen()->need<CertificateUnlockPopup>().tellNext();
        return true;
    }
    StackManager::Instance().closeTop();
    if (GamePlayCloseHandling* frame = GamePlayCloseHandling::existing()) frame->nextScreenShow();
    return true;
}

const ComponentType<CertificateUnlockPopup> type{"CertificateUnlockPopup"};
const Registered<BackKeyRow> back{{2, closeAndGoOn}};

} // namespace
} // namespace abacoro::rewards
