// For developers: an overlay with the numbers of the row on the snowy hill.
#include "modes/tracksnow/snow/FunSnowMode_MainContent.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

class DebugListShow : public Component {
protected:
    void frame() override {
        const auto& hill = FunSnowMode_MainContent::instance;
        if (!hill) return;
        std::string line = "List Content: ";
        for (const int number : hill->panel().answerList()) line += "," + std::to_string(number);
        text_->setText(line);
    }

private:
    Child<Text> text_{this, ""};
};
const ComponentType<DebugListShow> type{"DebugListShow"};

} // namespace
} // namespace abacoro::tracksnow::snow
