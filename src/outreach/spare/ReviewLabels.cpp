// Labels of the rating popups whose words depend on more than one text id. Each stands beside a <Text/>.
#include "content/locale/CurrentLanguage.h"
#include "content/locale/English.h"
#include "content/locale/LocalizationExtention.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {

class ReviewLabel : public Component {
protected:
    void activated() override {
        LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { apply(); });
        apply();
    }
    virtual void apply() = 0;

    Child<Text> thisText{this, ""};
};

// Attribute: id. Without one, it is the id of the words that the label begins with.
class RateUsUpdateText : public ReviewLabel {
public:
    void read(const Attributes& attributes) override { txtID = attributes.text("id"); }

private:
    void apply() override {
        if (txtID.empty()) txtID = LocaleManager::Instance().GetIDFromText(thisText->plain());
        if (LocaleManager::Instance().GetTextFromID(txtID))
            LocalizationExtention::setTextWithID(*thisText, txtID);
        else if (!currentLocale().isMirrored())
            thisText->setText("");
    }
    std::string txtID;
};

// Names the store in English only. Attributes: english and other, two text ids.
class OSWiseReviewTextUpdate : public ReviewLabel {
public:
    void read(const Attributes& attributes) override {
        txtAndroidID = attributes.text("english");
        otherLanguageID = attributes.text("other");
    }

private:
    void apply() override {
        LocalizationExtention::setTextWithID(*thisText, isEnglish() ? txtAndroidID : otherLanguageID);
        // Devanagari looks thin beside the rest: an edge of its own colour gives it weight.
        TextStyle& style = thisText->style;
        const bool isThin = currentLocale().script == Locale::Script::Devanagari;
        if (isThin && style.edge == 0) {
            style.outline = style.color;
            style.edge = Weight;
        } else if (!isThin && style.outline == style.color) {
            style.edge = 0;
        }
    }
    static constexpr float Weight = 0.015f;
    std::string txtAndroidID, otherLanguageID;
};

class ReviewText : public Component {
protected:
    void started() override {
        if (isEnglish()) LocalizationExtention::setText(*StoreText, "Please Visit Google Play Store To Review");
    }

private:
    Child<Text> StoreText{this, ""};
};

const ComponentType<RateUsUpdateText> followingType{"RateUsUpdateText"};
const ComponentType<OSWiseReviewTextUpdate> storeType{"OSWiseReviewTextUpdate"};
const ComponentType<ReviewText> englishType{"ReviewText"};

} // namespace
} // namespace abacoro::outreach
