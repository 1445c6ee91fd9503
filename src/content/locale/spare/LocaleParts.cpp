// More components that follow the language.
#include "base/Nodes.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocaleManager.h"
#include "content/locale/ZarifonCore.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

// Shows the child that is named after the current language ("EN", "HI", …), and none if there is none. Attribute:
// others="yes" shows the child "Other" in every language but English.
class ImageLocalization : public Component {
public:
    void read(const Attributes& attributes) override { ImageSameForAllLanguages = attributes.yes("others"); }

protected:
    void activated() override {
        LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { LocalizeImage(); });
        LocalizeImage();
    }

private:
    void LocalizeImage() {
        const std::string& code = currentLanguage();
        const std::string& wanted = code != "EN" && ImageSameForAllLanguages ? "Other" : code;
        for (const Ref<Node>& picture : childrenOf(node())) picture->setActive(picture->name() == wanted);
    }

    bool ImageSameForAllLanguages = false;
};

// ---- two kinds of digits

// A button that changes fixed number texts between Western digits and those of the language, beginning with Western
// ones.
class NumberdigitLangChange : public Component {
public:
    static inline Event<bool> OnDigitLangChange; // Western digits?

protected:
    void created() override { button_->clicked.subscribe(*this, &NumberdigitLangChange::OnButtonClick); }

private:
    void OnButtonClick() {
        isClickOnButton = !isClickOnButton;
        OnDigitLangChange.raise(!isClickOnButton);
    }

    Child<Button> button_{this, ""};
    bool isClickOnButton = true; // what the next press asks for
};

// A number text that follows that button. Attributes: english, other (the same number in both kinds of digits).
class numberTextEngllishValue : public Component {
public:
    void read(const Attributes& attributes) override {
        EnglishValue = attributes.text("english");
        OtherLangValue = attributes.text("other");
    }

protected:
    void activated() override {
        NumberdigitLangChange::OnDigitLangChange.subscribe(*this, &numberTextEngllishValue::onDigitLangChange);
    }

private:
    void onDigitLangChange(bool IsNumberEnglish) {
        text_->setText(IsNumberEnglish ? EnglishValue : OtherLangValue, EnglishValue);
    }

    Child<Text> text_{this, ""};
    std::string EnglishValue, OtherLangValue;
};

// ---- from right to left

// Writes a text that stands in its template, in the order of reading, from right to left.
class Arabic_Label : public Component {
protected:
    void started() override {
        const std::string reading = text_->text();
        text_->setLines(ZarifonCore::CorrectWithLineWrapping(reading, *text_, ZarifonCore::ARABIC), reading);
    }

private:
    Child<Text> text_{this, ""};
};

// The same for a single line that keeps its Western digits.
class Arabic_SceneText : public Component {
protected:
    void started() override {
        const std::string reading = text_->text();
        text_->setText(ZarifonCore::CorrectString(reading, ZarifonCore::LATIN), reading);
    }

private:
    Child<Text> text_{this, ""};
};

const ComponentType<ImageLocalization> pictureType{"ImageLocalization"};
const ComponentType<NumberdigitLangChange> digitsType{"NumberdigitLangChange"};
const ComponentType<numberTextEngllishValue> numberType{"numberTextEngllishValue"};
const ComponentType<Arabic_Label> labelType{"Arabic_Label"};
const ComponentType<Arabic_SceneText> lineType{"Arabic_SceneText"};

} // namespace
} // namespace abacoro
