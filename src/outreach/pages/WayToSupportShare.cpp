// Asks grown-ups to tell others of the app. It comes inside their panel, and stays open after a share.
#include "core/navigation/grownups/TwoButtonPopup.h"
#include "core/sharing/NativeShareController.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f, ClosesAfter = 0.5f;

class WayToSupportShare : public TwoButtonPopup {
protected:
    void onYes() override {
        if (takesPress(Blocks)) NativeShareController::Instance().onNativeShare();
    }
    void onNo() override {
        if (takesPress(Blocks)) closeAfter(ClosesAfter);
    }
};

const ComponentType<WayToSupportShare> type{"WayToSupportShare"};

} // namespace
} // namespace abacoro::outreach
