// The small life of the garden that answers a tap in ways of its own. None of it takes a drag, so the garden scrolls
// under a finger that begins there.
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "garden/AudioControlNewCC.h"
#include "garden/BackGroundMoving.h"
#include "garden/SpawnPartilcleControl.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::garden {
namespace {

constexpr float PotBlocksFor = 1.3f, ButterflyStartsAfter = 0.3f;
constexpr Vec2 AboveInstrument{0, 90};

// A child of the content that passes at only a part of its `pace`, and so seems far away.
class Parallax : public Component {
public:
    void read(const Attributes& attributes) override { pace_ = attributes.number("pace", 1); }
    void arrange() override { node().setAnchored({BackGroundMoving::Instance().scrolled() * (1 - pace_), 0}); }

private:
    float pace_ = 1;
};

// Its tune and its movement are called like its node.
class TovikGardenMusicToys : public Component {
public:
    void onClick(const Pointer&) override {
        machine_->play(node().name());
        AudioControlNewCC::Instance().SetThemeBasedAudio(node().name());
        SpawnPartilcleControl::Instance().show("MusicToy_Notes", node(), AboveInstrument);
    }

private:
    Child<Machine> machine_{this, ""};
};

class FlowerPot : public Component {
public:
    void onClick(const Pointer&) override {
        const auto fly = [butterfly = Ref<Machine>(butterfly_)] {
            if (butterfly) butterfly->play("ButterFly_Touch");
        };
        if (GameUIController::Instance().press(node(), PotBlocksFor, fly, ButterflyStartsAfter))
            AudioManager::Instance().PlayButtonClickSound();
    }

private:
    Child<Machine> butterfly_{this, "Butterfly"};
};

class BirdHouse : public Component {
public:
    void onClick(const Pointer&) override {
        AudioManager::Instance().PlayButtonClickSound();
        AudioControlNewCC::Instance().SetThemeBasedAudio("Garden_Bird");
        machine_->play("BirdHouse");
    }

private:
    Child<Machine> machine_{this, ""};
};

const ComponentType<Parallax> parallax{"Parallax"};
const ComponentType<TovikGardenMusicToys> musicToy{"TovikGardenMusicToys"};
const ComponentType<FlowerPot> flowerPot{"FlowerPot"};
const ComponentType<BirdHouse> birdHouse{"BirdHouse"};

} // namespace
} // namespace abacoro::garden
