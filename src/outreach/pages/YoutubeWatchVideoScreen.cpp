// Tells of the maker's videos. A child opens it from the home screen, so the way on leads through the gate.
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/TwoButtonPopup.h"
#include "core/sharing/OurStoryDownloadController.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f;

class YoutubeWatchVideoScreen : public TwoButtonPopup {
protected:
    void onYes() override {
        press("btn_Yes", [] { askGrownUp(Target::HomeYoutube); });
    }
    void onNo() override { OnCloseButtonClick("btn_No"); }
    void onCloseButton() override { OnCloseButtonClick("btnClose"); }

private:
    void OnCloseButtonClick(const std::string& button) {
        press(button, [this] { closeIfOnTop(node()); });
    }

    void press(const std::string& button, std::function<void()> action) {
        actsAfterTap(node().need("WindowContent/" + button), Blocks, std::move(action));
    }
};

void openChannel() {
    closeGate();
    OurStoryDownloadController::Instance().getYoutubeLink();
}

const Registered<GateTarget> channel{{Target::HomeYoutube, openChannel}};
const ComponentType<YoutubeWatchVideoScreen> type{"YoutubeWatchVideoScreen"};

} // namespace
} // namespace abacoro::outreach
