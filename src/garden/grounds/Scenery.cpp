// The small life of the garden: plants, toys, instruments and animals that answer a tap. None of them takes a drag, so
// the garden scrolls under a finger that begins on them.
#include <algorithm>
#include <cmath>
#include <ranges>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "garden/AudioControlNewCC.h"
#include "garden/BackGroundMoving.h"
#include "garden/SpawnPartilcleControl.h"
#include "garden/stations/Station.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::garden {
namespace {

constexpr float PotBlocksFor = 1.3f, ButterflyStartsAfter = 0.3f;
constexpr Vec2 AboveInstrument{0, 90};
constexpr float ShakeSeconds = 0.6f, Shakes = 2.5f, Tilt = 30, TwoPi = 6.2832f; // degrees for the whole of its size
constexpr float Fingertip = 70;

// A child of the content that passes at only a part of its `pace`, and so seems far away.
class Parallax : public Component {
public:
    void read(const Attributes& attributes) override { pace_ = attributes.number("pace", 1); }
    void arrange() override { node().setAnchored({BackGroundMoving::Instance().scrolled() * (1 - pace_), 0}); }

private:
    float pace_ = 1;
};

// A thing that answers a tap: it takes the `state` of its machine, or shakes by the part that it `gives`. It may have a
// `sound`, and let one of its `effects` fall `from` some point. What is part of a station rests while it is in use.
class Scenery : public Component {
public:
    void read(const Attributes& attributes) override {
        state_ = attributes.text("state");
        gives_ = attributes.number("gives", gives_);
        sound_ = attributes.text("sound");
        if (!sound_.empty()) sounds().find(sound_, attributes.pack()); // logs one that is missing
        from_ = attributes.pair("from");
        effects_ = wordsOf(attributes.text("effects"));
    }
    void created() override {
        scale_ = node().scale();
        turn_ = node().turn();
    }

    void answer() {
        if (const Station* station = node().getInParents<Station>(); station && !station->IsactivityFree()) return;
        if (state_.empty())
            shake();
        else
            node().need<Machine>().play(state_);
        if (!sound_.empty()) AudioControlNewCC::Instance().SetThemeBasedAudio(sound_);
        if (!effects_.empty())
            SpawnPartilcleControl::Instance().show(effects_[world().decoration() % effects_.size()], node(), from_);
    }

private:
    void shake() {
        shaking_.stop();
        shaking_ = valueTo(node(), 0, 1, ShakeSeconds, [this](float part) {
                       const float away = std::sin(part * Shakes * TwoPi) * (1 - part) * (1 - part);
                       node().setScale({scale_.x * (1 + gives_ * away), scale_.y * (1 - gives_ * away)});
                       node().setTurn(turn_ + gives_ * Tilt * away);
                   }).ease(Ease::Linear);
    }

    Tween shaking_;
    Vec2 scale_; // at rest
    float turn_ = 0, gives_ = 0.08f;
    std::string state_, sound_;
    std::vector<std::string> effects_;
    Vec2 from_;
};

// Hands every tap that no friend, button or arrow takes to the topmost thing there that answers. Things need not catch
// touches for it: so a finger still reaches whoever stands behind a station, and scrolls the garden.
class GardenTaps : public Component {
public:
    void onClick(const Pointer& pointer) override {
        const Node* touched = world().nodeAt(pointer.position);
        if (!touched || (touched != &node() && !touched->getInParents<Scenery>())) return;
        for (const World::Painted& painted : std::views::reverse(world().paintOrder())) {
            if (!isAt(*painted.node, pointer.position)) continue;
            if (Scenery* thing = painted.node->getInParents<Scenery>()) return thing->answer();
        }
    }

private:
    static bool isAt(const Node& node, Vec2 point) {
        const Affine& place = node.toCanvas();
        if (place.determinant() == 0 || !node.get<Picture>()) return false;
        const Rect area = node.rect();
        // Small animals are no smaller than a fingertip.
        const Vec2 margin{std::max(0.f, (Fingertip - area.w) / 2), std::max(0.f, (Fingertip - area.h) / 2)};
        return area.grown(margin).contains(place.inverse()(point));
    }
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
const ComponentType<GardenTaps> taps{"GardenTaps"};
const ComponentType<TovikGardenMusicToys> musicToy{"TovikGardenMusicToys"};
const ComponentType<FlowerPot> flowerPot{"FlowerPot"};
const ComponentType<BirdHouse> birdHouse{"BirdHouse"};

} // namespace
} // namespace abacoro::garden
