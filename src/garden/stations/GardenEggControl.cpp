#include "garden/stations/GardenEggControl.h"

#include <algorithm>

#include "base/Chance.h"
#include "content/sound/AudioManager.h"
#include "garden/AudioControlNewCC.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

const ComponentType<GardenEggControl> type{"GardenEggControl"};

constexpr std::string_view ClipsBegin = "Garden/Red_Egg_", EventsBegin = "Game/Letterloo_Egg/";
constexpr int IdlesToABlink = 4;
constexpr float FadeSeconds = 0.25f;

constexpr std::string_view HandDance[]{"Dance_2_Hand_P", "Dance_2_Hand", "Dance_2_Hand", "Dance_2_Hand",
                                       "Dance_2_Hand_R"};
constexpr std::string_view DizzySpin[]{"Dizziling_P", "Dizziling", "Dizziling", "Dizziling", "Dizziling_R"};
constexpr std::string_view HappyJump[]{"Jump_Happy"};
constexpr std::string_view FunnyFace[]{"Funny_Face_With_Hand", "Funny_Face_With_Hand_R"};
constexpr std::span<const std::string_view> Tricks[]{HandDance, DizzySpin, HappyJump, FunnyFace};
constexpr std::string_view HappySong[]{"I_am_so_happy_01", "I_am_so_happy_02", "I_am_so_happy_03", "I_am_so_happy_04",
                                       "I_am_so_happy_05_06"};
constexpr std::string_view WaveSong[]{"Wave Wave and say hello"};

// What sounds at the moments of the egg's clips, by who sings.
struct Cue {
    std::string_view event, toviks, mirels = toviks;
    bool once = false; // in a trick, however often its clip repeats
};
constexpr Cue Cues[]{
    {.event = "Dance_2_Hand_1", .toviks = "Dance_2_Hand_1", .once = true},
    {.event = "Dizziling", .toviks = "Dizziling", .once = true},
    {.event = "Jump_Happy", .toviks = "Jump_Happy", .once = true},
    {"Funny_Face_With_Hand", "Funny_Face_With_Hand"},
    {"Funny_Face_With_Hand_R", "Funny_Face_With_Hand_R"},
    {"Hi_1_Hand", "Hi_1_Hand"},
    {"Hi_2_Hand", "Hi_2_Hand"},
    {"I_am_so_happy_01", "Egg_N_I_am_so_happy_01", "Mx_I_am_so_happy_01"},
    {"I_am_so_happy_02", "Egg_N_I_am_so_happy_02", "Mx_I_am_so_happy_02"},
    {"I_am_so_happy_03", "Egg_N_I_am_so_happy_03", "Mx_I_am_so_happy_03"},
    {"I_am_so_happy_04", "Egg_N_I_am_so_happy_04", "Mx_I_am_so_happy_04"},
    {"I_am_so_happy_05", "Egg_N_I_am_so_happy_05", "Mx_I_am_so_happy_05"},
    {"I_am_so_happy_06", "Egg_N_I_am_so_happy_06", "Mx_I_am_so_happy_06"},
    {"Wave Wave and say hello", "Wave_Wave_and_say_hello", "Mx_Wave_Wave_and_say_hello"},
    {"Jump_HappySmiling_05-6", "Jump_HappySmiling_05_6", "Mx_Hehe_Laugh4"},
    {"Hehe_Laugh4", "Tovik_Hehe_Laugh4", ""},
};

} // namespace

void GardenEggControl::created() {
    _eggFigure->clipCompleted.subscribe(*this, [this](const std::string&) { playNext(); });
    _eggFigure->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
        if (event.starts_with(EventsBegin)) EggFigureEventCallbacks(std::string_view(event).substr(EventsBegin.size()));
    });
    view_->changed.subscribe(*this, [this](bool seen) {
        const bool heard = seen && AudioManager::Instance().isSoundEnabled();
        _eggAudioSource->output.fadeTo(heard ? 1 : 0, FadeSeconds);
        if (AudioControlNewCC* bank = AudioControlNewCC::existing()) bank->setEggSings(isSinging_ && seen);
    });
}

void GardenEggControl::onDown(const Pointer& pointer) {
    if (isBusy_ || world().nodeAt(pointer.position) != &node()) return;
    perform(Tricks[_currentTouchAnimIndex]);
    _currentTouchAnimIndex = (_currentTouchAnimIndex + 1) % std::size(Tricks);
    trickChanged.raise(true);
}

void GardenEggControl::OnEnterEggFunActivity(bool waves, CharacterName singer) {
    singer_ = singer;
    setSinging(true);
    playClip(waves ? "Egg_Wave_Tune" : "Egg_Happy_Tune");
    perform(waves ? std::span<const std::string_view>(WaveSong) : HappySong);
}

void GardenEggControl::TriggerIntruption() {
    _eggAudioSource->stop();
    _currentTouchAnimIndex = 0;
    AnimCounter = 0;
    perform({});
}

void GardenEggControl::playClip(std::string_view clip) {
    if (!clip.empty()) _eggAudioSource->playOnce(sounds().find(clip));
}

void GardenEggControl::setSinging(bool sings) {
    isSinging_ = sings;
    AudioControlNewCC::Instance().setEggSings(sings && view_->isInView());
}

void GardenEggControl::perform(std::span<const std::string_view> clips) {
    toCome_ = clips;
    isBusy_ = true;
    isEventAlreadyPlaying = false;
    playNext();
}

void GardenEggControl::playNext() {
    if (!toCome_.empty()) {
        const std::string_view clip = toCome_.front();
        toCome_ = toCome_.subspan(1);
        return _eggFigure->play(std::string(ClipsBegin).append(clip));
    }
    if (isSinging_) setSinging(false);
    if (std::exchange(isBusy_, false)) trickChanged.raise(false);
    AnimCounter = (AnimCounter + 1) % (IdlesToABlink + 1);
    _eggFigure->play(AnimCounter == 0 ? "Garden/Red_Egg_Idle_EB" : "Garden/Red_Egg_Idle");
}

void GardenEggControl::EggFigureEventCallbacks(std::string_view event) {
    const auto cue = std::ranges::find(Cues, event, &Cue::event);
    if (cue == std::end(Cues) || (cue->once && std::exchange(isEventAlreadyPlaying, true))) return;
    if (event == "Dance_2_Hand_1" && drawForShow(0, 1) == 1) return playClip("Dance_2_Hand_2");
    playClip(singer_ == CharacterName::Tovik ? cue->toviks : cue->mirels);
}

} // namespace abacoro::garden
