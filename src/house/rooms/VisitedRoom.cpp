#include "house/rooms/VisitedRoom.h"

#include <optional>

#include "base/Chance.h"
#include "base/InputController.h"
#include "base/Lists.h"
#include "core/display/ResolutionDetector.h"
#include "core/navigation/GameUIController.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::house {

class Toy : public Component {
public:
    void read(const Attributes& attributes) override {
        state = attributes.text("state");
        sounds = listOf(attributes, "sounds");
        blocks = attributes.number("blocks", 1);
        once = attributes.yes("once");
        if (attributes.has("calms")) calms = attributes.number("calms");
    }

    Child<Button> button{this, ""};
    std::string state;
    std::vector<std::string> sounds;
    float blocks = 1;
    std::optional<float> calms;
    bool once = false;
};

namespace {
const ComponentType<Toy> type{"Toy"};

// Seconds.
constexpr float SlowsDownBefore = 0.5f, PanelSlides = 1, QuietBeforePastime = 10;
constexpr float PauseAfterAnswer = 1, PhotoBlocks = 1, PauseAfterPhoto = 2;
constexpr float PanelAway = -150, PanelWidth = 920;

TovikRoomCharacterAnimations& character() { return TovikRoomCharacterAnimations::Instance(); }
bool isIn(PresentRoom room) { return TovikRoomAnimations::Instance().TovikState == room; }
} // namespace

void VisitedRoom::created() {
    const auto setsOffTo = [this](PresentRoom goal) {
        return [this, goal](float time) { goal == plan_.room ? arrive(time) : leave(); };
    };
    TovikRoomAnimations::ClickOnFamilyButtonEvent.subscribe(*this, setsOffTo(PresentRoom::FamilyRoom));
    TovikRoomAnimations::ClickOnFriendsButtonEvent.subscribe(*this, setsOffTo(PresentRoom::FriendsRoom));
    TovikRoomAnimations::CloseButtonPressedEvent.subscribe(*this, [this] { leave(); });
    TovikRoomAnimations::OnTovikButton.subscribe(*this, [this] { OnChacterButtonClick("Tovik"); });
    ResolutionDetector::OnResolutionChangedEvent.subscribe(*this, [this](Vec2) { SetScalePosAccrodingToResolution(); });

    for (Resident* one : node().allInChildren<Resident>())
        if (!one->isPet)
            one->touch->clicked.subscribe(*this, [this, name = one->node().name()] { OnChacterButtonClick(name); });
    for (Toy* toy : node().allInChildren<Toy>())
        toy->button->clicked.subscribe(*this, [this, toy = Ref<Toy>(toy)] { onToy(*toy); });
    frame_->clicked.subscribe(*this, [this] { OnClickonPhotoFrame(); });
    panel_->setAnchored({0, PanelAway});
}

// The furniture moves together with the figures, so that a narrow screen cuts nothing off.
void VisitedRoom::SetScalePosAccrodingToResolution() {
    const float scale = TovikRoomAnimations::figureScale();
    wall_->setScale(scale);
    const float narrowing = TovikRoomAnimations::narrowing();
    floor_->setScale(scale * narrowing);
    panel_->setScale(narrowing);
    panel_->setSize({PanelWidth * scale, 0});
    if (itemsClickable_) tovik().node().setScale(scale);
}

// ---- coming and going

void VisitedRoom::arrive(float walkingTime) {
    // Not before: their pictures load during the walk, and the house opens without waiting for them.
    for (Resident* one : node().allInChildren<Resident>()) one->node().setActive(true);
    moveYTo(*panel_, 0, PanelSlides).delay(walkingTime + plan_.panelAfter).ease(Ease::Linear).then([this] {
        character().ButtonsClickble = itemsClickable_ = true;
        SetScalePosAccrodingToResolution(); // the screen may have changed on his way
    });
    start("scene", introduce(walkingTime - SlowsDownBefore));
}

Routine VisitedRoom::introduce(float delay) {
    isIntroducing_ = true;
    co_await seconds(delay);
    tovik().play(plan_.walkEnds);
    co_await seconds(GetAnimationDuartion(tovik()));
    sound().StopLoopAudio();
    co_await playScene(node(), introduction());
    isIntroducing_ = false;
    resumeAfter(plan_.pastimeAfter);
}

void VisitedRoom::leave() {
    if (!isIn(plan_.room)) return;
    itemsClickable_ = false;
    moveYTo(*panel_, PanelAway, PanelSlides).ease(Ease::Linear);
    calmDown();
}

void VisitedRoom::calmDown() {
    isIntroducing_ = false;
    stop("scene");
    cancelCalls("CallDleAnimation");
    sound().hush();
    for (Resident* one : node().allInChildren<Resident>())
        if (!one->isPet) one->rest();
    tovik().play(TovikRoomCharacterAnimations::Idle);
}

// ---- passing the time

void VisitedRoom::resumeAfter(float seconds) {
    cancelCalls("CallDleAnimation");
    call("CallDleAnimation", seconds, [this] { start("scene", SetIDleAnimation()); });
}

Routine VisitedRoom::SetIDleAnimation() {
    co_await seconds(QuietBeforePastime);
    co_await pastime();
}

void VisitedRoom::watchFor(float seconds) {
    if (isIntroducing_) return;
    calmDown();
    resumeAfter(seconds);
}

// ---- taps

bool VisitedRoom::takesTap(float blocks) const {
    if (!InputController::canInput() || !itemsClickable_ || character().FriendsIDleRoutineRunning) return false;
    InputController::DisableInputForDelay(blocks);
    return true;
}

void VisitedRoom::refuseFiguresFor(float seconds) {
    _Characterisclickable = false;
    call("ActivateButton", seconds, [this] { _Characterisclickable = true; });
}

void VisitedRoom::OnChacterButtonClick(const std::string& name) {
    if (!_Characterisclickable || !character().isFree() || !isIn(plan_.room)) return;
    calmDown();
    const float length = ChacterButtonClick(name);
    refuseFiguresFor(length);
    resumeAfter(std::max(length + PauseAfterAnswer, plan_.leastPause));
}

void VisitedRoom::OnClickonPhotoFrame() {
    if (!_Characterisclickable || !takesTap(PhotoBlocks)) return;
    const bool hasTale =
        !isIntroducing_ && frame_->node().need<Picture>("Photo_Frame/Photo1").image().ends_with(plan_.photo);
    frame_->node().need<Machine>().play(hasTale ? "Tale" : "ChangeSprite");
    if (!hasTale) return watchFor(PauseAfterPhoto);
    watchFor(lengthOf(sound().find(plan_.tale.line)) + plan_.pauseAfterTale);
    start("scene", playScene(node(), {plan_.tale}));
    refuseFiguresFor(GetAnimationDuartion(tovik()));
}

void VisitedRoom::onToy(Toy& toy) {
    // What calms nobody down does not disturb a dance either.
    if (toy.calms ? !takesTap(toy.blocks) : !InputController::canInput()) return;
    if (!toy.calms) InputController::DisableInputForDelay(toy.blocks);
    const std::string clip = toy.sounds.empty() ? "" : anyForShow(toy.sounds);
    if (toy.calms) watchFor(*toy.calms + (clip.empty() ? 0 : lengthOf(sound().find(clip))));
    if (!clip.empty()) sound().playOnce(clip);
    if (toy.state.empty())
        GameUIController::Instance().Object_Scale_Animation(&toy.node());
    else
        toy.node().need<Machine>().play(toy.state);
    if (toy.once) toy.button->setOn(false);
}

} // namespace abacoro::house
