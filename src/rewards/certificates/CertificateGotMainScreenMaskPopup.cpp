// Back on the home screen after a certificate was earned: all goes dark but the album's button, where it is kept.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/game/Speech.h"
#include "core/navigation/GrownUpTaps.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "data/CertificatesManager.h"
#include "rewards/certificates/CertificatePictures.h"
#include "rewards/certificates/Miniature.h"
#include "rewards/certificates/Ways.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr float OpensAfter = 0.2f;
constexpr const char* HelpWasShown = "isOnceCertificateHelpShow";

class CertificateGotMainScreenMaskPopup : public Component {
protected:
    void created() override {
        spotlight_->clicked.subscribe(*this, [this] { onButtonClick(); });
        miniature_->clicked.subscribe(*this, [this] { onButtonClick(); });
        closeAtTap(*close_);
    }

    void started() override {
        Storage::set(HubNoticeDue, 0);
        Storage::set(GameNoticeDue, 0);
        badge_->setActive(Storage::getInt(HelpWasShown) == 0);
        Storage::set(HelpWasShown, 1);
        placeMiniature(Storage::getInt(LastCertificate), miniature_->node());
        Speech(*this).effect("CertificateUnrolls");
        albumButton_ = HomeCues::button("btn-showcase");
    }

    // The window may change its shape meanwhile. The trail leads from the certificate to the button.
    void arrange() override {
        if (!albumButton_) return;
        const Vec2 from = miniature_->node().position(), to = albumButton_->canvasRect().middle();
        spotlight_->node().setPosition(to);
        const int steps = trail_->childCount() + 1;
        for (int step = 1; step < steps; ++step)
            trail_->child(step - 1).setPosition(from + (to - from) * (float(step) / float(steps)));
    }

    void deactivated() override { HomeCues::OnCharacterIntroDue.raise(); }

private:
    void onButtonClick() {
        if (!InputController::canInput() || isCallPending("onCollectClick")) return;
        InputController::DisableInputForDelay(OpensAfter);
        AudioManager::Instance().PlayButtonClickSound();
        call("onCollectClick", OpensAfter, onCollectClick);
    }

    static void onCollectClick() {
        StackManager::Instance().OnBackButtonPressed(true);
        // The one who passed the gate after an earlier notice need not be there any more.
        forgetGrownUp();
        const int number = Storage::getInt(LastCertificate, -1);
        CertificatePictures::checkCertificateFree(number) ? openCertificate(number) : openAlbumAtCertificates();
    }

    Ref<Node> albumButton_;
    Child<Button> spotlight_{this, "Screen/maskContainer"}, miniature_{this, "Screen/Prize/Certificate"},
        close_{this, "Screen/Prize/btnClose"};
    Child<Node> badge_{this, "Screen/maskContainer/badge"}, trail_{this, "Screen/Trail"};
};

const ComponentType<CertificateGotMainScreenMaskPopup> type{"CertificateGotMainScreenMaskPopup"};

} // namespace
} // namespace abacoro::rewards
