// A friend who is out of view falls silent, and an arrow with their face points the way. A tap on it scrolls there.
#include <algorithm>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "garden/BackGroundMoving.h"
#include "garden/characters/GardenCharacter.h"
#include "garden/characters/Ground.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr float OutOfView = 100, AboveFeet = 100, Apart = 112;
constexpr float Beside = 150, OverHead = 345, UnderFeet = 56,
                Eagerness = 12; // how an arrow keeps out of a friend's way
constexpr float AboveThings = -20, Reach = 120;
constexpr Stretch Piano{6220, 6980};
constexpr int BehindBoard = 22;
constexpr float ScrollSpeed = 1500, LeastScrollSeconds = 0.5f;

// 1 beyond the window's right edge, -1 beyond its left one.
int sideOf(const GardenCharacter& who) {
    if (who.isInTheAir() || who.CurrentStatus() == Status::Intro) return 0;
    const BackGroundMoving& garden = BackGroundMoving::Instance();
    const float inWindow = who.place().x - garden.scrolled();
    return (inWindow > garden.viewport().rect().w + OutOfView) - (inWindow < -OutOfView);
}

bool meets(Vec2 arrow, Stretch things) {
    const float x = inGarden(arrow).x;
    return things.holds(x - Reach) || things.holds(x + Reach);
}

// The height of a friend's arrow. It rises clear of the piano's keys, and at the painting board of pots, duster and
// bucket.
float levelOf(const GardenCharacter& who, Vec2 arrow) {
    return meets(arrow, Board) || meets(arrow, Piano) ? AboveThings : who.place().y + AboveFeet;
}

// The two arrows of the friend `who`. Left and right are the friend's own: "ArrowLeft" points towards larger x.
class OffScreenArrows : public Component {
public:
    void read(const Attributes& attributes) override { who_ = attributes.text("who"); }

protected:
    void started() override {
        for (GardenCharacter* character : BackGroundMoving::Instance().viewport().allInChildren<GardenCharacter>())
            (character->traits().figure == who_ ? character_ : other_) = character;
        ArrowLeft->clicked.subscribe(*this, &OffScreenArrows::ArrowButtonClicked);
        ArrowRight->clicked.subscribe(*this, &OffScreenArrows::ArrowButtonClicked);
    }

    void frame() override {
        const int side = sideOf(*character_);
        const bool wasShown = ArrowLeft->isActive() || ArrowRight->isActive();
        ArrowLeft->node().setActive(side > 0);
        ArrowRight->node().setActive(side < 0);
        AudioControlNewCC::Instance().setInView(character_->characterName(), side == 0);
        if (side == 0) return;
        const float part = wasShown ? std::min(1.f, Eagerness * world().clock.frame) : 1;
        node().setAnchored({0, mix(node().anchored().y, freeHeight(side), part)});
        // No height is free of both paper and pencils: there it slips behind the easel.
        setOrder(node(), meets(arrowAt(side), Board) ? BehindBoard : node().parent()->order);
    }

private:
    Vec2 arrowAt(int side) const { return (side > 0 ? ArrowLeft : ArrowRight)->node().position(); }

    // Level with the friend, unless it would cover the other one or the other one's arrow.
    float freeHeight(int side) const {
        const Vec2 arrow = arrowAt(side);
        const float level = levelOf(*character_, arrow), feet = other_->place().y;
        if (sideOf(*other_) == side) {
            const float taken = levelOf(*other_, arrow);
            const bool makesRoom = character_->characterName() == CharacterName::Mirel;
            return makesRoom && std::abs(level - taken) < Apart ? taken + (taken > 0 ? -Apart : Apart) : level;
        }
        if (other_->isInTheAir() || std::abs(other_->node().position().x - arrow.x) > Beside) return level;
        return feet < Band::Layer2 - UnderFeet ? feet + OverHead : feet - UnderFeet;
    }

    void ArrowButtonClicked() {
        if (!InputController::canInput()) return;
        AudioManager::Instance().PlayButtonClickSound();
        if (character_->IsCharcterIdleOrIdleWalking()) character_->SetIdleState();
        BackGroundMoving& garden = BackGroundMoving::Instance();
        const float target = character_->place().x - garden.viewport().rect().w / 2;
        garden.glideTo(target, std::max(LeastScrollSeconds, std::abs(target - garden.scrolled()) / ScrollSpeed));
    }

    Child<Button> ArrowLeft{this, "ArrowLeft"}, ArrowRight{this, "ArrowRight"};
    std::string who_;
    Ref<GardenCharacter> character_, other_;
};

const ComponentType<OffScreenArrows> type{"OffScreenArrows"};

} // namespace
} // namespace abacoro::garden
