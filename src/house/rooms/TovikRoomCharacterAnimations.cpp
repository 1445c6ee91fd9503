#include "house/rooms/TovikRoomCharacterAnimations.h"

#include <algorithm>

#include "house/rooms/TovikRoomAnimations.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {
const ComponentType<TovikRoomCharacterAnimations> type{"TovikRoomCharacterAnimations"};

constexpr const char* LooksAround = "Room_Game/Tk_N_Idle_EB";
constexpr const char* SaysName = "Intro/Tovik_Room_Touch/Tk_Hi_I'm_Tovik";
constexpr const char* SaysHi = "Intro/Tovik_Room_Touch/Tk_Hi";
constexpr const char* Wonders = "Intro/Tovik_Room_Touch/Tk_Wondering";
constexpr const char* HoldsTummy = "N2/Tk_Laugh_03_Tummy_Hand";

// After so many clips of standing about.
constexpr int SaysNameAt = 1, WondersAt = 10, SaysHiAt = 15, AsksForNameAt = 20, LooksAroundAt = 3;
// How long a scene has to go on with its next clip, before he stands about again.
constexpr float RestsAfter = 0.15f;

struct Cue {
    std::string_view event;
    const char* clip;
};
constexpr Cue Tunes[] = {{"Flute", "_FluteSound"},
                         {"Sax", "_SaxophoneSound"},
                         {"Trumpet", "_TrumpetSound"},
                         {"Trumpet_2", "_TrumpetSound_2"}};
constexpr Cue Laughs[] = {{"RoomGame/Friends/Laugh_bestfrd", "Laugh_bestfrd"},
                          {"RoomGame/Friends/Laugh_always", "Laugh_always"}};

// The dances to the radio and the laughs about the monkey.
bool isPerformance(std::string_view clip) {
    return clip.starts_with("Intro/Dance/") || clip.starts_with(HoldsTummy) ||
           clip.starts_with("N2/Tk_N_Left_Point_Laugh") || clip == "N2/Tk_N_ROLF";
}
bool isStep(std::string_view clip) { return clip.starts_with("Common/Happy_Walk/") && !clip.ends_with("_R"); }

TovikRoomAudioController& sound() { return TovikRoomAudioController::Instance(); }
} // namespace

void TovikRoomCharacterAnimations::activated() {
    TovikCCSkelton->clipCompleted.subscribe(*this, &TovikRoomCharacterAnimations::TovikCompleteCallBacks);
    TovikCCSkelton->clipEvent.subscribe(*this, &TovikRoomCharacterAnimations::TovikEventCallBacks);
    TovikCCSkelton->clipStarted.subscribe(*this, [this](const std::string&) { cancelCalls("rest"); });
}

void TovikRoomCharacterAnimations::started() { TovikCCSkelton->play(Idle); }

void TovikRoomCharacterAnimations::TovikCompleteCallBacks(const std::string& clip) {
    Figure& tovik = *TovikCCSkelton;
    if (clip == Idle) {
        chooseIdle();
    } else if (clip == SaysName || clip == SaysHi || clip == Wonders || clip == LooksAround) {
        ++TovikIdleAnimCounter;
        tovik.play(clip == SaysName ? LooksAround : Idle);
    } else if (clip.starts_with("Intro/Tovik_Room_Touch/")) {
        TovikIdleAnimCounter = 0;
        tovik.play(Idle);
    } else if (clip == HoldsTummy) {
        tovik.play("N2/Tk_Laugh_03_Tummy_Hand_R");
    } else if (isPerformance(clip)) {
        endPerformance();
        tovik.play(Idle);
    } else if (!isStep(clip)) {
        call("rest", RestsAfter, [this] { TovikCCSkelton->play(Idle); });
    }
}

void TovikRoomCharacterAnimations::chooseIdle() {
    const char* next = Idle;
    int& waited = TovikIdleAnimCounter;
    if (ButtonsClickble && TovikRoomAnimations::Instance().TovikState == PresentRoom::TovikRoom) {
        next = waited == SaysNameAt ? SaysName : waited == WondersAt ? Wonders : waited == SaysHiAt ? SaysHi : Idle;
        if (waited == SaysNameAt) sound().speak("Touch_Hi_iam_Tovik");
        if (waited == SaysHiAt) sound().speak("Touch_Hi");
        if (waited >= AsksForNameAt) {
            if (!std::exchange(IsIdealAnimationCompete, true)) start("SetIDleAnimation", SetIDleAnimation());
            waited = 0;
        }
    } else if (ButtonsClickble && waited >= LooksAroundAt) {
        next = LooksAround;
        waited = 0;
    }
    ++waited;
    TovikCCSkelton->play(next);
}

void TovikRoomCharacterAnimations::TovikEventCallBacks(const std::string&, const std::string& event) {
    for (const Cue& laugh : Laughs)
        if (event == laugh.event) sound().playOnce(laugh.clip);
    for (const Cue& tune : Tunes)
        if (event == tune.event) sound().speak(tune.clip);
    if (event != "Bugle_1") return;
    sound().speak(_FrontBugalSound1Play ? "_Front_BugalSound_1" : "_Front_BugalSound_2");
    _FrontBugalSound1Play = !_FrontBugalSound1Play;
}

Routine TovikRoomCharacterAnimations::SetIDleAnimation() {
    ButtonsClickble = false;
    IStovikIDleRoutineISRunning = true;
    co_await nextFrame();
    TovikCCSkelton->play("Room_Game/Friends/Tk_N_Do you remember my name");
    sound().speak("DoyouRemeber");
    co_await seconds(CharacterManager::GetAnimationDuartion(*TovikCCSkelton));
    TovikCCSkelton->play("Room_Game/Friends/Tk_N_Yes I am Tovik T O V I K");
    sound().speak("IamTovik");
    co_await seconds(CharacterManager::GetAnimationDuartion(*TovikCCSkelton));
    IStovikIDleRoutineISRunning = false;
    ButtonsClickble = true;
}

void TovikRoomCharacterAnimations::CheckRoutineIsRunning() {
    IStovikIDleRoutineISRunning = false;
    stop("SetIDleAnimation");
    sound().hush();
}

void TovikRoomCharacterAnimations::endPerformance() {
    node().setScale(1);
    for (Node* brought : {&*Radio, &*BlockImage, &*BigBlockImage}) brought->setActive(false);
    sound().StopLoopAudio();
    ButtonsClickble = true;
}

void TovikRoomCharacterAnimations::breakOff() {
    if (IStovikIDleRoutineISRunning || isPerformance(TovikCCSkelton->current())) endPerformance();
    CheckRoutineIsRunning();
    brokenOff.raise();
}

} // namespace abacoro::house
