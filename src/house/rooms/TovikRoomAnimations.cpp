#include "house/rooms/TovikRoomAnimations.h"

#include <algorithm>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/display/ResolutionDetector.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::house {
namespace {
const ComponentType<TovikRoomAnimations> type{"TovikRoomAnimations"};

// Seconds.
constexpr float ButtonDelay = 0.75f, ToNextRoom = 3.8f, AcrossTheHouse = 7.1f, RoomsFollowAfter = 0.3f;
constexpr float SlowsDownAfter = 3.4f, WayBackBlocks = 4, PanelSlides = 1;
// Where he stands, from the middle of each room.
constexpr Vec2 AtHome{0, -190}, WithFamily{280, -195}, WithFriends{-330, -216};
constexpr float PanelAway = -150, PlannedWidth = 853;

TovikRoomCharacterAnimations& character() { return TovikRoomCharacterAnimations::Instance(); }
Node& walker() { return CharacterManager::tovik().node(); }

void answerTap(Node* button) {
    character().ButtonsClickble = false;
    AudioManager::Instance().PlayButtonClickSound();
    GameUIController::Instance().Object_Scale_Animation(button);
}

// Leads to a side room, and is there only if that is: <WalkButton to="Family"/> or "Friends", beside a Button.
class WalkButton : public Component {
protected:
    void read(const Attributes& attributes) override {
        to_ = attributes.text("to") == "Family" ? PresentRoom::FamilyRoom : PresentRoom::FriendsRoom;
    }
    void created() override {
        button_->clicked.subscribe(*this, [this] { TovikRoomAnimations::Instance().walkTo(to_, node()); });
    }
    void started() override { node().setActive(TovikRoomAnimations::hasRoom(to_)); }

private:
    Child<Button> button_{this, ""};
    PresentRoom to_{};
};
const ComponentType<WalkButton> buttonType{"WalkButton"};
} // namespace

bool TovikRoomAnimations::hasRoom(PresentRoom room) {
    return std::ranges::count(Registered<SideRoom>::all(), room, &SideRoom::room) > 0;
}

float TovikRoomAnimations::figureScale() {
    if (ResolutionDetector::Instance().screenType == ScreenType::ExtraTallFold6) return 0.72f;
    return GameUIController::TallScreenSize() ? 0.8f : 1;
}

void TovikRoomAnimations::created() {
    Singleton::created();
    BackButton->clicked.subscribe(*this, [this] { OnCloseButtonPressed(&BackButton->node()); });
    TovikButton->clicked.subscribe(*this, [] { OnTovikButton.raise(); });
}

void TovikRoomAnimations::started() {
    for (const SideRoom& side : Registered<SideRoom>::all()) spawn(side.look, placeOf(side.room));
    arriveIn(PresentRoom::TovikRoom);
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) { showFocus(); });
}

void TovikRoomAnimations::showFocus() {
    if (StackManager::isOnTop(node())) node().need<ExplicitKeyboardNavigation>().SelectFirstSelectable();
}

float TovikRoomAnimations::narrowing() { return std::min(1.f, world().canvasSize().x / PlannedWidth); }

Node& TovikRoomAnimations::placeOf(PresentRoom room) const {
    return room == PresentRoom::TovikRoom    ? *main_
           : room == PresentRoom::FamilyRoom ? *CenterOfFamily
                                             : *CenterOfFriends;
}

Vec2 TovikRoomAnimations::standIn(PresentRoom room) const {
    if (room == PresentRoom::FamilyRoom) return CenterOfFamily->anchored() + WithFamily;
    // A narrow screen would cut him.
    const bool isNarrowest = ResolutionDetector::Instance().screenType <= ScreenType::ExtraTall;
    const float inward = isNarrowest ? 85 : GameUIController::TallScreenSize() ? 95 : 0;
    return CenterOfFriends->anchored() + WithFriends + Vec2{inward, 0};
}

// ---- out

void TovikRoomAnimations::walkTo(PresentRoom room, Node& button) {
    if (!character().isFree() || room == TovikState) return;
    TovikRoomItemsClickble = false;
    character().CheckRoutineIsRunning();
    answerTap(&button);
    moveYTo(*TovikRoomBottompanel, PanelAway, PanelSlides).ease(Ease::Linear);
    start(walkOut(room));
}

Routine TovikRoomAnimations::walkOut(PresentRoom room) {
    co_await seconds(ButtonDelay);
    const bool toFriends = room == PresentRoom::FriendsRoom;
    const float time = TovikState == PresentRoom::TovikRoom ? ToNextRoom : AcrossTheHouse;
    character().BlockImage->setActive(true);
    // Told first: the room that he leaves calms everybody down, him and the tune too.
    (toFriends ? ClickOnFriendsButtonEvent : ClickOnFamilyButtonEvent).raise(time);
    setOff(toFriends);
    InputController::DisableInputForDelay(time + RoomsFollowAfter);
    scaleTo(walker(), figureScale(), time).ease(Ease::Linear);
    moveXTo(*Content, -placeOf(room).anchored().x, time).delay(RoomsFollowAfter).ease(Ease::Linear);
    co_await moveTo(walker(), standIn(room), time).ease(Ease::Linear);
    arriveIn(room);
}

// Left is his own, the viewer's right.
void TovikRoomAnimations::setOff(bool ismovingLeft) {
    BackButton->interactable = false;
    Figure& tovik = CharacterManager::tovik();
    tovik.play(ismovingLeft ? "Common/Happy_Walk/Tk_Idle_To_Happy_Walk_Left"
                            : "Common/Happy_Walk/Tk_Idle_To_Happy_Walk_Right");
    tovik.queue(ismovingLeft ? "Common/Happy_Walk/Tk_Happy_Walk_Left" : "Common/Happy_Walk/Tk_Happy_Walk_Right", true);
    CharacterManager::sound().PlayClip("HappyWalk", true);
}

void TovikRoomAnimations::arriveIn(PresentRoom room) {
    TovikState = room;
    BackButton->interactable = true;
    TovikButton->node().setActive(room != PresentRoom::TovikRoom);
    // A wide screen shows a strip of the rooms next door.
    for (const PresentRoom each : {PresentRoom::TovikRoom, PresentRoom::FriendsRoom, PresentRoom::FamilyRoom})
        placeOf(each).interactive = each == room;
    Setnavigation();
}

// The keyboard reaches what is in the room, and the buttons in the corners.
void TovikRoomAnimations::Setnavigation() {
    auto& keys = node().need<ExplicitKeyboardNavigation>();
    keys.lstOfExplicitSelectables.clear();
    for (const Node* part : {&placeOf(TovikState), corners_.get(), &TovikButton->node()})
        for (Button* button : part->allInChildren<Button>())
            keys.lstOfExplicitSelectables.push_back({button->node(), button->node()});
    keys.lstOfDefaultSelectables = keys.lstOfExplicitSelectables;
    keys.IsListLoaded = true;
    const WalkButton* way = placeOf(TovikState).getInChildren<WalkButton>();
    keys.LastSelected = BackButton->down = way ? &way->node() : nullptr;
    keys.SelectFirstSelectable();
}

// ---- back

void TovikRoomAnimations::OnCloseButtonPressed(Node* button) {
    if (!character().isFree()) return;
    answerTap(button);
    call("close", ButtonDelay, [this] {
        if (TovikState != PresentRoom::TovikRoom)
            start(SetLionBackTOTovikRoom());
        else if (StackManager::isOnTop(node()))
            StackManager::Instance().OnBackButtonPressed(true);
        else
            character().ButtonsClickble = true; // a notice has come in between
    });
}

Routine TovikRoomAnimations::SetLionBackTOTovikRoom() {
    const bool ismovingLeft = TovikState == PresentRoom::FamilyRoom;
    CloseButtonPressedEvent.raise();
    setOff(ismovingLeft);
    start(SetLeftReverseAnimation(ismovingLeft));
    InputController::DisableInputForDelay(WayBackBlocks);
    scaleTo(walker(), 1, ToNextRoom).ease(Ease::Linear);
    moveXTo(*Content, 0, ToNextRoom).delay(RoomsFollowAfter).ease(Ease::Linear).then([this] {
        CharacterManager::tovik().play(TovikRoomCharacterAnimations::Idle);
        TovikRoomItemsClickble = true;
        arriveIn(PresentRoom::TovikRoom);
    });
    co_await moveTo(walker(), AtHome, ToNextRoom).ease(Ease::Linear);
    character().BlockImage->setActive(false);
    co_await moveYTo(*TovikRoomBottompanel, 0, PanelSlides).ease(Ease::Linear);
    character().ButtonsClickble = true;
}

Routine TovikRoomAnimations::SetLeftReverseAnimation(bool ismovingLeft) {
    co_await seconds(SlowsDownAfter);
    co_await CharacterManager::tovik().playToEnd(ismovingLeft ? "Common/Happy_Walk/Tk_Happy_Walk_Left_R"
                                                              : "Common/Happy_Walk/Tk_Happy_Walk_Right_R");
    CharacterManager::sound().StopLoopAudio();
}

} // namespace abacoro::house
