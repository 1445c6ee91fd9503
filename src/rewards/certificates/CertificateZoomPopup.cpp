// One certificate at full size. The child's name is typed right onto it; then it can be shared and printed.
#include "core/game/Speech.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "data/CertificatesManager.h"
#include "rewards/certificates/CertificateScript.h"
#include "rewards/certificates/Ways.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::rewards {
namespace {

constexpr float ClosingBlock = 0.9f, AlbumAfter = 0.5f, KeysAfter = 1.5f, ButtonPop = 0.35f;

class CertificateZoomPopup : public Component {
protected:
    void created() override {
        btn_close->clicked.subscribe(*this, [this] { onBacktnClick(); });
        btnShare->clicked.subscribe(*this, [this] { send(*btnShare, WayOut::Share); });
        btnPrint->clicked.subscribe(*this, [this] { send(*btnPrint, WayOut::Print); });
    }

    void started() override {
        number_ = chosenCertificate();
        face_ = CertificateScript::make(number_, *certificateContainer);
        if (!face_) return;
        face_->nameStored.subscribe(*this, [this] { RefreshSharePrintState(); });
        RefreshSharePrintState();
        Speech(*this).effect("CertificateUnrolls");
        if (KeyboardNavigationController::isKeyBoardNavigation)
            call("SetKeyboardNavigation", KeysAfter, [this] { SetKeyboardNavigation(); });
    }

private:
    void RefreshSharePrintState() {
        offer(btnShare->node(), mayShareCertificates());
        offer(btnPrint->node(), mayPrintCertificates());
    }

    static void offer(Node& button, bool on) {
        if (on && !button.isSwitchedOn()) growIn(button, ButtonPop);
        button.setActive(on);
    }

    void send(Button& button, WayOut way) {
        if (!bouncesAtTap(button.node(), 0, usualClick)) return;
        withGrownUp(*this, Target::certificateFullScreen, [this, way] { sendCertificate(number_, way); });
    }

    // Who came from the home screen's notice learns where the certificate is kept.
    void onBacktnClick() {
        if (!takesTap(node(), ClosingBlock, usualClick)) return;
        StackManager& screens = StackManager::Instance();
        if (!screens.isOnStack(AlbumScreen))
            screens.call("showCertificateScren", AlbumAfter, [] {
                if (StackManager::Instance().GetPeekScreenName() == "MainScreen") openAlbumAtCertificates();
            });
        screens.OnBackButtonPressed(true);
    }

    void SetKeyboardNavigation() {
        Focusable &close = *btn_close, &share = *btnShare, &pen = *face_->EditIcon, &field = *face_->InputField;
        const struct {
            Focusable &control, &up, &down, &left, &right;
        } neighbours[]{
            {close, share, pen, share, pen},
            {share, pen, close, pen, close},
            {pen, close, share, close, share},
            {field, close, share, close, pen},
        };
        ExplicitKeyboardNavigation& keys = node().need<ExplicitKeyboardNavigation>();
        for (const auto& [control, up, down, left, right] : neighbours) {
            control.up = up.node(), control.down = down.node();
            control.left = left.node(), control.right = right.node();
            keys.lstOfExplicitSelectables.push_back({control.node(), control.node()});
        }
        // Without a name there is nothing to share yet.
        keys.lstOfDefaultSelectables = {{share.node(), share.node()}, {pen.node(), pen.node()}};
        keys.IsListLoaded = true;
        keys.SelectFirstSelectable();
    }

    int number_ = 0;
    Ref<CertificateScript> face_;
    Child<Node> certificateContainer{this, "mainContainer/certificateContainer"};
    Child<Button> btn_close{this, "mainContainer/btnClose"}, btnShare{this, "mainContainer/Buttons/btnShare"},
        btnPrint{this, "mainContainer/Buttons/btnPrint"};
};

const ComponentType<CertificateZoomPopup> type{"CertificateZoomPopup"};
const Registered<BackKeyRow> back{{11, [](const std::string& top) {
                                       return top == CertificateView && StackManager::Instance().backFromAnyScreen();
                                   }}};

} // namespace
} // namespace abacoro::rewards
