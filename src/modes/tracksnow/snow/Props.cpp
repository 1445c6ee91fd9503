// The snowman, who loses his hat and gets it back, and the tree, which throws back what it catches.
#include "modes/tracksnow/snow/CastMember.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::tracksnow::snow {
namespace {

constexpr float GrowSeconds = 0.45f, BusySeconds = 2;

class SnowManAnimation : public CastMember {
public:
    bool isThereAtOnce() const override { return true; }

protected:
    void activated() override {
        allowInput = true;
        isUpset_ = false;
        machine_->set("Hit", 0);
        popUp(GrowSeconds);
    }

    Routine struck() override {
        isUpset_ = !isUpset_;
        speech.effect(isUpset_ ? "Snow_MAN_HIT" : "Snow_MAN_HIT_Revese");
        machine_->set("Hit", isUpset_);
        co_await seconds(BusySeconds);
        allowInput = true;
    }

private:
    Child<Machine> machine_{this, "Body"};
    bool isUpset_ = false;
};

class TreeAnimation : public CastMember {
public:
    bool isThereAtOnce() const override { return true; }
    Node& hitPos() const override { return *stuck_->parent(); }

protected:
    void activated() override {
        allowInput = true;
        stuck_->setActive(false);
        popUp(GrowSeconds);
        machine_->notice.subscribe(*this, [this](const std::string& moment) {
            if (moment == "ThrowOnTovik") act(ReverseOnTovik());
        });
    }

    Routine struck() override {
        stuck_->setActive(true);
        machine_->trigger("Hit");
        speech.effect("Tree_Creak");
        puff("bunnyBrushOff", node().need("HitPosPart"));
        co_return;
    }

private:
    Routine ReverseOnTovik() {
        speech.effect("Tree_Snow_Throw_Whoos");
        stuck_->setActive(false);
        co_await hero().getHit(ThrowType::tovikHitbyTree, stuck_->position());
        co_await seconds(BusySeconds);
        allowInput = true;
    }

    Child<Machine> machine_{this, "Tree_Bone"};
    Child<Node> stuck_{this, "Tree_Bone/Tree/bone_1/bone_2/bone_3/bone_4/HitPos/SnowBall"};
};

const ComponentType<SnowManAnimation> snowmanType{"SnowManAnimation"};
const ComponentType<TreeAnimation> treeType{"TreeAnimation"};

} // namespace
} // namespace abacoro::tracksnow::snow
