// A spotlight on the home screen's button for parents. A tap into the light opens the story, as the button would.
#include "core/navigation/HomeSpotlight.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

constexpr float TapBlocks = 0.5f;

class OurStoryInitialHelpPopup : public HomeSpotlight {
public:
    OurStoryInitialHelpPopup() : HomeSpotlight("WhyItsFreeBtn", "Screen/maskContainer", "Screen/Note/btn_Close") {}

protected:
    void started() override {
        HomeSpotlight::started();
        light_->interactable = bool(button_);
    }

    void lightTapped() override {
        if (!takesTap(node(), TapBlocks, usualClick)) return;
        ConstantData::_ScreenToOpen = Target::WhyItsFree;
        HomeCues::endParentsBadge();
        closeIfOnTop(node());
        StackManager::Instance().SpawnUIScreen("ForParents");
    }
};

const ComponentType<OurStoryInitialHelpPopup> type{"OurStoryInitialHelpPopup"};

} // namespace
} // namespace abacoro::outreach
