#include "rewards/certificates/Ways.h"

#include "base/InputController.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/NativeShareController.h"
#include "data/CertificatesManager.h"
#include "data/Counters.h"
#include "data/GameDataManager.h"
#include "rewards/album/StickerScreen.h"
#include "rewards/certificates/CertificateScript.h"

namespace abacoro::rewards {
namespace {

constexpr float Block = 0.9f, GateAfter = 0.2f;

int chosen = 1;
bool hasGrownUpPassed = false; // the gate, on this visit

// What waits behind the gate.
struct {
    Ref<Component> asker;
    std::function<void()> act;
} waiting;

void letThrough() {
    closeGate();
    const auto [asker, act] = std::exchange(waiting, {});
    if (!asker) return;
    hasGrownUpPassed = true;
    act();
}

const Registered<GateTarget> page{{Target::certificate, letThrough}};
const Registered<GateTarget> view{{Target::certificateFullScreen, [] {
                                       countUp("CertificateInstaShowSessionCount");
                                       letThrough();
                                   }}};

bool hasName() { return CertificatesManager::Instance().HasCertificateChildNameEntered(); }

} // namespace

void openCertificate(int number) {
    if (StackManager::Instance().isOnStack(CertificateView)) return;
    chosen = number;
    StackManager::Instance().SpawnUIScreen(CertificateView);
}

int chosenCertificate() { return chosen; }

void openAlbumAtCertificates() {
    if (const Node* album = StackManager::Instance().SpawnUIScreen(AlbumScreen))
        album->need<StickerScreen>("StickerScreen").DefaultButtonOpen = "Certificates";
}

bool mayShareCertificates() { return hasName() && GameDataManager::Instance().IsNativeShareEnable(); }
bool mayPrintCertificates() { return hasName() && GameDataManager::Instance().IsPrintFeatureEnable(); }

void sendCertificate(int number, WayOut way) {
    NativeShareController& device = NativeShareController::Instance();
    Node& backstage = device.node().addChild("PrintableCertificate");
    backstage.setActive(false);
    if (CertificateScript* face = CertificateScript::make(number, backstage)) {
        face->isForPaper = true;
        way == WayOut::Print ? device.print(face->node(), "Landscape", "Certificate")
                             : device.share(face->node(), "Certificate");
    }
    backstage.destroy();
}

void forgetGrownUp() { hasGrownUpPassed = false; }

void withGrownUp(Component& asker, Target target, std::function<void()> act) {
    InputController::DisableInputForDelay(Block);
    if (hasGrownUpPassed) return act();
    waiting = {asker, std::move(act)};
    asker.call("showGrowUpScreen", GateAfter, [target] { askGrownUp(target); });
}

} // namespace abacoro::rewards
