/*
 * Labels each site's button with the host of its link, and replaces what a tap on it does: the
 * link is opened after a short delay and the popup closes behind it.
 */
#include "content/locale/LocalizationExtention.h"
#include "core/navigation/Notices.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/Leaving.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::outreach {
namespace {

// The maker's pages on two sites for animated pictures; each button bears the name of its site.
class AnimatedGifsPopupScript : public Component {
protected:
    void created() override {
        for (LeadsTo* site : node().allInChildren<LeadsTo>()) {
            LocalizationExtention::setText(site->node().need<Text>("Text"), hostOf(site->link()));
            site->instead = [this, site = Ref<LeadsTo>(site)] { OnAnimatedGifsButtonClicked(*site); };
        }
        closeAtTap(*close_, {.blocks = Blocks, .after = ActsAfter, .bounces = true, .click = grownUpClick});
    }

private:
    static constexpr float Blocks = 0.5f, LinkBlocks = 1, ActsAfter = 0.4f, ClosesAfterLink = 0.2f;

    static std::string hostOf(const std::string& link) {
        const std::size_t slashes = link.find("//"), from = slashes == link.npos ? 0 : slashes + 2;
        return link.substr(from, link.find('/', from) - from);
    }

    void OnAnimatedGifsButtonClicked(const LeadsTo& site) {
        // The order matters: the connection is checked only for a tap that was accepted.
        if (!bouncesAtTap(site.node(), LinkBlocks) || !isOnlineElseTell()) return;
        call("openURL", ActsAfter, [url = site.link()] { leaveBy(url); });
        // Comes at 0.4 + 0.2 = 0.6 seconds, after the link has been opened.
        call("close", ActsAfter + ClosesAfterLink, [this] { closeIfOnTop(node()); });
    }

    Child<Button> close_{this, "WindowContent/btnClose"};
};

const ComponentType<AnimatedGifsPopupScript> type{"AnimatedGifsPopupScript"};

} // namespace
} // namespace abacoro::outreach
