// Two sheets over the settings that end in a share: why the app is free, and the request to tell another family.
#include "content/locale/CurrentLanguage.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/SettingsLink.h"
#include "core/sharing/NativeShareController.h"
#include "data/GameDataManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"

namespace abacoro::outreach {
namespace {

constexpr float ShareBlocks = 0.7f, CloseBlocks = 0.8f, GateBlocks = 1, ActsAfter = 0.35f;
// The settings link opens the sheet by this name and WhyItsFreeBadge looks for the same name on
// top of the stack, so both must go on using one constant.
constexpr const char* Screen = "WhyItsFree";

bool mayShare() { return GameDataManager::Instance().IsNativeShareEnable(); }

// The name is taken into the handler by value, since the caller's string may be gone long before
// anyone taps.
void shareAtTap(Button& button, const std::string& app) {
    onTap(button, {.blocks = ShareBlocks}, [app] { NativeShareController::Instance().onNativeShare(app); });
}

// Each button bears the name of its app.
class ShareRow : public Component {
protected:
    // Each button is judged first and the row last, so a row in which no button can be used
    // vanishes as a whole. With three buttons of which one is reached, any turns true at that one
    // and the row stays; with no buttons at all it is switched off.
    void created() override {
        bool any = false;
        for (Button* app : node().allInChildren<Button>()) {
            // The node's name is both what is looked up here and what is handed to the share
            // below, so renaming a button in the template changes its target.
            app->node().setActive(mayShare() && NativeShareController::reaches(app->node().name()));
            shareAtTap(*app, app->node().name());
            any = any || app->node().isSwitchedOn();
        }
        node().setActive(any);
    }
};

class WhyItsFree : public Component {
protected:
    void created() override {
        HomeCues::endParentsBadge();
        share_->node().setActive(mayShare());
        // Where the signature goes first, txt_orrin takes the index that txt_msg holds at this
        // moment.
        if (currentLocale().signatureIsFirst) txt_orrin->setSiblingIndex(txt_msg->siblingIndex());
        closeAtTap(*close_, {.blocks = CloseBlocks, .after = ActsAfter, .bounces = true});
        // Nothing is shared here. The tap only asks at the gate for OurStoryHelp, and the handler
        // registered for that target closes the gate and opens the share.
        onTap(*share_, {.blocks = GateBlocks, .after = ActsAfter, .bounces = true},
              [] { askGrownUp(Target::OurStoryHelp); });
    }

private:
    Child<Node> txt_msg{this, "WindowContent/Column/txt_msg"}, txt_orrin{this, "WindowContent/Column/txt_orrin"};
    Child<Button> share_{this, "WindowContent/Column/btn_Share"}, close_{this, "WindowContent/btnClose"};
};

class WhyItsFreeBadge : public Component {
protected:
    void activated() override {
        // The sheet is tested first, because while it lies on top the badge's own screen does not,
        // and the second test alone would give "Dumy". "Normal" is left for the time when the
        // badge's screen is on top.
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string& top) {
            if (top == Screen) return machine_->trigger("Press");
            machine_->trigger(StackManager::isOnTop(node()) ? "Normal" : "Dumy");
        });
    }

private:
    Child<Machine> machine_{this, ""};
};

class ShareKidsEduScript : public Component {
protected:
    void created() override {
        // Shares at the tap itself, without the gate that WhyItsFree asks, and passes "General"
        // where ShareRow passes the name of an app.
        shareAtTap(*share_, "General");
        closeAtTap(*close_);
    }

private:
    Child<Button> share_{this, "WindowContent/Column/btn_Share"}, close_{this, "WindowContent/btnClose"};
};

const ComponentType<ShareRow> row{"ShareRow"};
const ComponentType<WhyItsFree> whyFree{"WhyItsFree"};
const ComponentType<WhyItsFreeBadge> badge{"WhyItsFreeBadge"};
const ComponentType<ShareKidsEduScript> request{"ShareKidsEduScript"};

const Registered<SettingsLink> link{{.place = 5,
                                     .name = "WhyItsParent",
                                     .icon = "Texture/Settings/why_free",
                                     .textId = "txt_Settings_WhyFree",
                                     .badge = "Templates/About/Badge",
                                     .open = [] { StackManager::Instance().SpawnUIScreen(Screen); }}};

} // namespace
} // namespace abacoro::outreach
