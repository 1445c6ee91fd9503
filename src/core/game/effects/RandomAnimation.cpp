// Pictures that look different each time one sees them. Both stand beside a Machine.
#include <algorithm>
#include <random>
#include <sstream>

#include "base/ExtentionMenthods.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {

// Plays one of several states: <TriggerRandomAnimation triggers="Wave Hop Turn"/>
class TriggerRandomAnimation : public Component {
public:
    void read(const Attributes& attributes) override {
        std::istringstream names(attributes.text("triggers"));
        lstTriggerNames.clear();
        for (std::string name; names >> name;) lstTriggerNames.push_back(name);
        if (lstTriggerNames.empty()) attributes.complain("it has no triggers");
    }

protected:
    void activated() override {
        std::shuffle(lstTriggerNames.begin(), lstTriggerNames.end(), world().decoration);
        Machine* machine = node().get<Machine>();
        if (machine && !lstTriggerNames.empty()) machine->trigger(lstTriggerNames.front());
    }

private:
    std::vector<std::string> lstTriggerNames;
};

// Sets the machine's number "AnimState" to 1 or 2.
class AnimationControlTovikMainScreen : public Component {
protected:
    void activated() override {
        if (Machine* machine = node().get<Machine>()) machine->set("AnimState", ExtentionMenthods::drawForShow(1, 2));
    }
};

const ComponentType<TriggerRandomAnimation> trigger{"TriggerRandomAnimation"};
const ComponentType<AnimationControlTovikMainScreen> variant{"AnimationControlTovikMainScreen"};

} // namespace
} // namespace abacoro
