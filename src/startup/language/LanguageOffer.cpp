// The small boards that offer one language beside English. A tap on either chooses it.
#include <algorithm>

#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocalizationExtention.h"
#include "content/packs/Voice.h"
#include "data/Keys.h"
#include "stage/scene/Template.h"
#include "startup/language/LanguageChoice.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {

std::string readyLanguage() {
    const Locale* ready = LocaleManager::Instance().GetLocaleFromCode(Voice::FirstLaunchDownloadingBundle());
    return ready ? ready->languageLocale : deviceLanguage();
}

std::string countryLanguage() {
    for (const Locale* locale : suggestedLanguages())
        if (locale->languageLocale != "EN") return locale->languageLocale;
    return deviceLanguage();
}

struct Occasion {
    std::string_view screen;
    std::string (*language)();
    const char* title;
    bool isTitleInOffered = false; // else in the current language
    bool isSetting = false;        // marks the current language, and stays open
    void (*opened)() = [] {};
};
constexpr Occasion Occasions[]{
    {"PreferedLangugaeDownloadedPopup", readyLanguage, "txt_langdownloaded", true, false, Voice::ForgetReadyLanguage},
    {"SelectpreferredLanguage", deviceLanguage, "txtSelectLanguageInfo", false, false,
     [] { Storage::set(keys::LanguageOfferSeen, 1); }},
    {"ChangeLanguageFromSetting", countryLanguage, "txt_Select_Language", false, true},
};

class LanguageOffer : public Component {
public:
    void read(const Attributes& attributes) override {
        const auto found = std::ranges::find(Occasions, attributes.text("occasion"), &Occasion::screen);
        if (found == std::end(Occasions)) return attributes.complain("there is no such occasion");
        occasion_ = found;
    }

protected:
    void created() override {
        offered_ = occasion_->language();
        occasion_->opened();
        offer(*other_, offered_);
        offer(*english_, "EN");
        show();
        onTap(*close_, Tap, [this] { closeLanguageScreen(node()); });
        LanguageChoice::Instance().spoken.subscribe(*this, [this] {
            if (occasion_->isSetting) return show();
            closeLanguageScreen(node());
        });
    }

private:
    void offer(Button& button, const std::string& code) {
        nameLanguage(button.node(), code);
        onTap(button, Tap, [code] { LanguageChoice::Instance().choose(code); });
    }

    void show() {
        const TextFormation name{"###", textIn("EN", "txt_Lang_" + offered_)};
        if (occasion_->isTitleInOffered)
            write(*title_, textIn(offered_, occasion_->title), offered_);
        else
            LocalizationExtention::setFormattedTextWithID(*title_, occasion_->title, name);
        if (!occasion_->isSetting) return;
        markLanguage(other_->node(), currentLanguage() == offered_);
        markLanguage(english_->node(), currentLanguage() == "EN");
    }

    Child<Text> title_{this, "WindowContent/txtTitle"};
    Child<Button> other_{this, "WindowContent/buttonLeft"};
    Child<Button> english_{this, "WindowContent/buttonRight"};
    Child<Button> close_{this, "WindowContent/btnClose"};
    const Occasion* occasion_ = Occasions;
    std::string offered_;
};

const ComponentType<LanguageOffer> type{"LanguageOffer"};

} // namespace
} // namespace abacoro::startup
