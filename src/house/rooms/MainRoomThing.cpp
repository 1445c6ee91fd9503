// A thing in the main room that answers a tap all by itself. Beside a Button and a Machine:
//
//     <MainRoomThing blocks="0.3" states="Drawer_Open; Drawer_Close" sounds="DrawerOpenSound; DrawerCloseSound"/>
//
// Each tap closes the input gate for so many seconds and takes the next state and the next sound. `first` is a state
// for the very first tap, before that round begins. With always="yes" it answers while Tovik sets off, too. A child
// "Burst" shows its particles anew.
#include <algorithm>

#include "base/InputController.h"
#include "base/Nodes.h"
#include "house/rooms/TovikRoomAnimations.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::house {
namespace {

class MainRoomThing : public Component {
protected:
    void read(const Attributes& attributes) override {
        blocks_ = attributes.number("blocks");
        first_ = attributes.text("first");
        always_ = attributes.yes("always");
        states_ = listOf(attributes, "states");
        sounds_ = listOf(attributes, "sounds");
        for (const std::string& name : sounds_) TovikRoomAudioController::find(name); // logs one that is missing
        if (states_.empty() || sounds_.empty()) attributes.complain("a thing needs at least one state and one sound");
    }
    void created() override {
        if (!states_.empty() && !sounds_.empty()) button_->clicked.subscribe(*this, &MainRoomThing::answer);
    }

private:
    void answer() {
        if (!InputController::canInput()) return;
        if (!always_ && !TovikRoomAnimations::Instance().TovikRoomItemsClickble) return;
        InputController::DisableInputForDelay(blocks_);
        const std::string state = first_.empty() ? next(states_) : std::exchange(first_, {});
        machine_->trigger(state);
        CharacterManager::sound().playOnce(next(sounds_));
        if (burst_) showAnew(*burst_);
    }
    static std::string next(std::vector<std::string>& round) {
        std::ranges::rotate(round, round.begin() + 1);
        return round.back();
    }

    Child<Button> button_{this, ""};
    Child<Machine> machine_{this, ""};
    Child<Node> burst_{this, "Burst", Need::Optional};
    float blocks_ = 0;
    bool always_ = false;
    std::string first_;
    std::vector<std::string> states_, sounds_;
};
const ComponentType<MainRoomThing> type{"MainRoomThing"};

} // namespace
} // namespace abacoro::house
