// More texts and pictures that follow the script.
#include "content/locale/CurrentLanguage.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"

namespace abacoro::outreach {
namespace {

constexpr struct Sizes { float size, largest; } RightToLeft{40, 40}, Others{24, 30};

// Beside the <Text/> of a page. With customFontSize="yes" it may grow larger in the scripts that run from right to
// left, whose letters look small.
class Setting_pageText : public Component {
public:
    void read(const Attributes& attributes) override { customFontSize = attributes.yes("customFontSize"); }

protected:
    void activated() override {
        if (!customFontSize) return;
        const Sizes& sizes = currentLocale().isFromRight() ? RightToLeft : Others;
        text_->style.size = sizes.size;
        text_->style.largest = sizes.largest;
    }

private:
    Child<Text> text_{this, ""};
    bool customFontSize = false;
};

// One of several versions of an element. That named after a language from right to left, such as "AR", is for this one,
// any other for all those that run from the left.
class AboutUs_RTLEnableDisableLocaleWise : public Component {
protected:
    void started() override {
        const bool isForOne = Locale::of(node().name()).isFromRight();
        node().setActive(isForOne ? node().name() == currentLanguage() : !currentLocale().isFromRight());
    }
};

const ComponentType<Setting_pageText> sizeType{"Setting_pageText"};
const ComponentType<AboutUs_RTLEnableDisableLocaleWise> versionType{"AboutUs_RTLEnableDisableLocaleWise"};

} // namespace
} // namespace abacoro::outreach
