// Back on the home screen after a certificate was earned: all goes dark but the album's button, where it is kept.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/game/Speech.h"
#include "core/navigation/HomeSpotlight.h"
#include "core/navigation/StackManager.h"
#include "data/CertificatesManager.h"
#include "rewards/certificates/CertificatePictures.h"
#include "rewards/certificates/Miniature.h"
#include "rewards/certificates/Ways.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

constexpr float OpensAfter = 0.2f, SeenAfter = 0.5f;
constexpr const char* HelpWasShown = "isOnceCertificateHelpShow";

class CertificateGotMainScreenMaskPopup : public HomeSpotlight {
public:
    CertificateGotMainScreenMaskPopup()
        : HomeSpotlight("btn-showcase", "Screen/maskContainer", "Screen/Prize/btnClose") {}

protected:
    void created() override {
        HomeSpotlight::created();
        miniature_->clicked.subscribe(*this, [this] { lightTapped(); });
    }

    void started() override {
        HomeSpotlight::started();
        badge_->setActive(Storage::getInt(HelpWasShown) == 0);
        Storage::set(HelpWasShown, 1);
        number_ = CertificatesManager::Instance().newsFor(News::AtHome);
        call("takeNews", SeenAfter, takeNews);
        placeMiniature(number_, miniature_->node());
        Speech(*this).effect("CertificateUnrolls");
    }

    // The trail leads from the certificate to the button.
    void arrange() override {
        if (!button_) return;
        HomeSpotlight::arrange();
        const Vec2 from = miniature_->node().position(), to = button_->position();
        const int steps = trail_->childCount() + 1;
        for (int step = 1; step < steps; ++step)
            trail_->child(step - 1).setPosition(from + (to - from) * (float(step) / float(steps)));
    }

    // Whoever closes it sooner has seen it, too.
    void deactivated() override {
        if (isCallPending("takeNews")) takeNews();
        HomeSpotlight::deactivated();
    }

    void lightTapped() override {
        if (!InputController::canInput() || isCallPending("onCollectClick")) return;
        InputController::DisableInputForDelay(OpensAfter);
        AudioManager::Instance().PlayButtonClickSound();
        call("onCollectClick", OpensAfter, [number = number_] { onCollectClick(number); });
    }

private:
    static void takeNews() { CertificatesManager::Instance().takeNews(News::AtHome); }

    static void onCollectClick(int number) {
        StackManager::Instance().OnBackButtonPressed(true);
        // The one who passed the gate after an earlier notice need not be there any more.
        forgetGrownUp();
        CertificatePictures::checkCertificateFree(number) ? openCertificate(number) : openAlbumAtCertificates();
    }

    int number_ = 0;
    Child<Button> miniature_{this, "Screen/Prize/Certificate"};
    Child<Node> badge_{this, "Screen/maskContainer/badge"}, trail_{this, "Screen/Trail"};
};

const ComponentType<CertificateGotMainScreenMaskPopup> type{"CertificateGotMainScreenMaskPopup"};

} // namespace
} // namespace abacoro::rewards
