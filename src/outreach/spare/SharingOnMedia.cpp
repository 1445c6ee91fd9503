// A row of buttons, each of which hands a few English words about the app to one other app. Where that is not
// installed, the general words go to whichever will take them.
#include "content/locale/LocalizationExtention.h"
#include "core/navigation/Notices.h"
#include "core/navigation/grownups/Popup.h"
#include "data/Addresses.h"
#include "data/GameDataManager.h"
#include "stage/device/Device.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

constexpr float Blocks = 0.5f, SharesAfter = 0.2f;

struct Medium {
    std::string kind, package;
    std::string text; // the link to the store follows it
    std::string subject = "Abacoro";
};
const Medium Media[]{
    {"General", "",
     "Abacoro is the best way for kids to learn addition, subtraction, counting and math. Download now "},
    {"Facebook", "com.facebook.katana",
     "The best way for kids to learn addition, subtraction, counting and math! Download now. \n"},
    {"Whatsapp", "com.whatsapp",
     "Abacoro is a free educational learning game that helps pre-K children learn to count, add, and subtract, all for "
     "FREE! "},
    {"Twitter", "com.twitter.android",
     "Abacoro is a fun and free way for kindergarten kids to learn counting and #math skills. Download now. \n "},
    {"Gmail", "com.google.android.gm",
     "Abacoro is a free educational learning game that helps pre-K children learn to count, add, and subtract. \n\n"
     "Best of all, Abacoro is absolutely free, with no third party ads, paywalls, or other distractions. \n\n"
     "Download now and see just how much your child can learn. ",
     "Free educational game for kids - thought you would like it!"},
};
const Medium& General = Media[0];

// Without a page in the store there is nothing to download: then it is the words that go with a shared picture.
std::string words(const Medium& medium) {
    const std::string gameLink = address("storePage");
    if (!gameLink.empty()) return medium.text + gameLink;
    return LocalizationExtention::GetTextFromID(LocalizationExtention::idOfPromise("txtOurStory_message"));
}

class SharingOnMedia : public Popup {
protected:
    void created() override {
        Popup::created();
        for (const Medium& medium : Media)
            buttons_->need<Button>("btn_" + medium.kind).clicked.subscribe(*this, [this, &medium] {
                if (takesPress(Blocks)) call("ShareData", SharesAfter, [this, &medium] { ShareData(medium); });
            });
        buttons_->setActive(GameDataManager::Instance().IsNativeShareEnable());
    }

private:
    void ShareData(const Medium& chosen) {
        const Medium& medium = &chosen != &General && Device::isInstalled(chosen.package) ? chosen : General;
        const auto answered = [](bool taken) {
            if (!taken) tell("LinkErrorPopup");
        };
        Device::shareText(medium.subject, words(medium), {*this, answered}, medium.package);
    }

    Child<Node> buttons_{this, "WindowContent/Buttons"};
};

const ComponentType<SharingOnMedia> type{"SharingOnMedia"};

} // namespace
} // namespace abacoro::outreach
