// Pictures that look different each time one sees them. Both stand beside a Machine.
#include "base/Chance.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {

// Plays one of several states: <TriggerRandomAnimation triggers="Wave Hop Turn"/>
class TriggerRandomAnimation : public Component {
public:
    void read(const Attributes& attributes) override {
        lstTriggerNames = wordsOf(attributes.text("triggers"));
        if (lstTriggerNames.empty()) attributes.complain("it has no triggers");
    }

protected:
    void activated() override {
        if (!lstTriggerNames.empty()) machine_->trigger(anyForShow(lstTriggerNames));
    }

private:
    Child<Machine> machine_{this, ""};
    std::vector<std::string> lstTriggerNames;
};

// Sets the machine's number "AnimState" to 1 or 2.
class AnimationControlTovikMainScreen : public Component {
protected:
    void activated() override { machine_->set("AnimState", drawForShow(1, 2)); }

private:
    Child<Machine> machine_{this, ""};
};

const ComponentType<TriggerRandomAnimation> trigger{"TriggerRandomAnimation"};
const ComponentType<AnimationControlTovikMainScreen> variant{"AnimationControlTovikMainScreen"};

} // namespace
} // namespace abacoro
