// Beside the <Text/> of a page. With customFontSize="yes" it may grow larger in the scripts that run from right to
// left, whose letters look small.
#include "content/locale/CurrentLanguage.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"

namespace abacoro::outreach {
namespace {

constexpr struct Sizes { float size, largest; } RightToLeft{40, 40}, Others{24, 30};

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

const ComponentType<Setting_pageText> type{"Setting_pageText"};

} // namespace
} // namespace abacoro::outreach
