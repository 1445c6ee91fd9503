// A friend who is out of view falls silent, and an arrow with their face points the way. A tap on it scrolls there.
#include <algorithm>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "garden/BackGroundMoving.h"
#include "garden/characters/GardenCharacter.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr float OutOfView = 100, AboveFeet = 100, Apart = 112;
constexpr float ScrollSpeed = 1500, LeastScrollSeconds = 0.5f;

// The two arrows of the friend `who`. Left and right are the friend's own: "ArrowLeft" points towards larger x.
class OffScreenArrows : public Component {
public:
    void read(const Attributes& attributes) override { who_ = attributes.text("who"); }

protected:
    void started() override {
        for (GardenCharacter* character : BackGroundMoving::Instance().viewport().allInChildren<GardenCharacter>())
            if (character->traits().figure == who_) character_ = character;
        if (const int place = node().siblingIndex())
            earlier_ = node().parent()->child(place - 1).get<OffScreenArrows>();
        ArrowLeft->clicked.subscribe(*this, &OffScreenArrows::ArrowButtonClicked);
        ArrowRight->clicked.subscribe(*this, &OffScreenArrows::ArrowButtonClicked);
    }

    void frame() override {
        side_ = sideOfFriend();
        ArrowLeft->node().setActive(side_ > 0);
        ArrowRight->node().setActive(side_ < 0);
        AudioControlNewCC::Instance().setInView(character_->characterName(), side_ == 0);
        if (side_ == 0) return;

        float y = character_->place().y + AboveFeet;
        if (earlier_ && earlier_->side_ == side_) {
            const float taken = earlier_->node().anchored().y;
            if (std::abs(y - taken) < Apart) y = taken + (taken > 0 ? -Apart : Apart);
        }
        node().setAnchored({0, y});
    }

private:
    int sideOfFriend() const {
        if (character_->isInTheAir() || character_->CurrentStatus() == Status::Intro) return 0;
        const BackGroundMoving& garden = BackGroundMoving::Instance();
        const float inWindow = character_->place().x - garden.scrolled();
        return (inWindow > garden.viewport().rect().w + OutOfView) - (inWindow < -OutOfView);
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
    Ref<GardenCharacter> character_;
    Ref<OffScreenArrows> earlier_; // the other friend's, which these make room for
    int side_ = 0;
};

const ComponentType<OffScreenArrows> type{"OffScreenArrows"};

} // namespace
} // namespace abacoro::garden
