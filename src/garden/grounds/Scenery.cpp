// The small life of the garden: plants, instruments and animals that answer a tap. None of them takes a drag, so the
// garden scrolls under a finger that begins on them.

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "garden/AudioControlNewCC.h"
#include "garden/BackGroundMoving.h"
#include "garden/SpawnPartilcleControl.h"
#include "stage/base/Reading.h"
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

// Shakes. It may have a `sound`, and let one of its `effects` fall `from` some point.
class Scenery : public Component {
public:
    void read(const Attributes& attributes) override {
        sound_ = attributes.text("sound");
        from_ = attributes.pair("from");
        effects_ = wordsOf(attributes.text("effects"));
    }
    void onClick(const Pointer&) override {
        machine_->play("ScaleAnimation");
        if (!sound_.empty()) AudioControlNewCC::Instance().SetSpicificAudio(sound_);
        if (!effects_.empty())
            SpawnPartilcleControl::Instance().show(effects_[world().decoration() % effects_.size()], node(), from_);
    }

private:
    Child<Machine> machine_{this, ""};
    std::string sound_;
    std::vector<std::string> effects_;
    Vec2 from_;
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
        if (!InputController::canInput()) return;
        InputController::DisableInputForDelay(PotBlocksFor);
        AudioManager::Instance().PlayButtonClickSound();
        GameUIController::Instance().Object_Scale_Animation(&node());
        GameUIController::Instance().Popup_Open_Delay(ButterflyStartsAfter, [butterfly = Ref<Machine>(butterfly_)] {
            if (butterfly) butterfly->play("ButterFly_Touch");
        });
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
const ComponentType<Scenery> scenery{"Scenery"};
const ComponentType<TovikGardenMusicToys> musicToy{"TovikGardenMusicToys"};
const ComponentType<FlowerPot> flowerPot{"FlowerPot"};
const ComponentType<BirdHouse> birdHouse{"BirdHouse"};

} // namespace
} // namespace abacoro::garden
