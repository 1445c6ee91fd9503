#include "house/LoadingScreen_CC.h"

#include <array>

#include "base/Nodes.h"
#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "core/display/ResolutionDetector.h"
#include "core/navigation/GameUIController.h"
#include "house/MainScreen_Tovik.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::house {
namespace {

const ComponentType<LoadingScreen_CC> type{"LoadingScreen_CC"};

struct Hopping {
    const char* clip;
    float scale;
    std::array<const char*, 2> sounds; // of the hops, in turn
    bool inMud = false;
};
constexpr std::array<Hopping, 4> Ways{{
    {"Intro/Loading/Tk_Ball_Jump", 0.8f, {"ball_Jump_big_1", "ball_Jump_big_2"}},
    {"Intro/Loading/Tk_Football", 1, {"ball_Jump_small_1", "ball_Jump_small_2"}},
    {"Intro/Loading/Tk_Mud_Jump_Dirt", 1, {"mud_Jump", "mud_Jump"}, true},
    {"Intro/Loading/Tk_Pogo_Stick_Jump", 1, {"pogo_Stick_1", "pogo_Stick_2"}},
}};

constexpr Vec2 OnMeadow{0, 55};
constexpr float OpensAfter = 2.5f, ClearsAfter = 2.8f;
// Of the splash, by the shape of the screen.
constexpr std::array<float, 8> SplashHeights{155, 220, 200, 160, 140, 140, 140, 140};

} // namespace

void LoadingScreen_CC::activated() {
    ResolutionDetector::OnResolutionChangedEvent.subscribe(*this, [this](Vec2) {
        if (Ways[std::size_t(CurrentAnimNumber)].inMud) layOutMud();
    });
}

// A tune that comes up behind him waits until he has gone.
void LoadingScreen_CC::frame() {
    if (BgmusicChange::BgSource().isPlaying()) BgmusicChange::BgSource().stop();
}

void LoadingScreen_CC::InitLoadingScreen() {
    GameUIController::Instance().isCovered = true;
    AudioManager::Instance().StopBackgroundMusicinOurStory();
    MainScreen_Tovik& home = MainScreen_Tovik::Instance();
    home.lendTo(*_TovikContainer);
    home.tovik().clipEvent.unsubscribe(*this);
    home.tovik().clipEvent.subscribe(*this, &LoadingScreen_CC::hopped);

    CurrentAnimNumber = lstLoadingAnimNumbers.drawForShow();
    node().need<Machine>().play("Cover");
    stop("SetLoadingAnimation");
    start("SetLoadingAnimation", SetLoadingAnimation());
}

Routine LoadingScreen_CC::SetLoadingAnimation() {
    const Hopping& way = Ways[std::size_t(CurrentAnimNumber)];
    Figure& tovik = MainScreen_Tovik::Instance().tovik();
    count = 0;
    tovik.node().setAnchored(OnMeadow);
    tovik.node().setScale(way.scale);
    mudImage->setActive(way.inMud);
    splash_->setActive(false);
    if (way.inMud) layOutMud();
    tovik.play(way.clip, true);
    playSound("SlideSound");
    co_await seconds(OpensAfter);
    playSound("SlideSound");
    GameUIController::Instance().isCovered = false;
    co_await seconds(ClearsAfter - OpensAfter);
    MainScreen_Tovik::Instance().tovik().clear();
    co_await seconds(MainScreen_Tovik::LoadingScreenTime - ClearsAfter);
    node().setActive(false);
}

// The puddle lies higher on tall screens, and he and the splash with it.
void LoadingScreen_CC::layOutMud() {
    const bool isTall = GameUIController::ExtraTallScreenSize();
    MainScreen_Tovik::Instance().tovik().node().setAnchored({0, isTall ? 140.f : 100.f});
    mudImage->setAnchored({0, isTall ? 40.f : 0.f});
    const float height = SplashHeights[std::size_t(ResolutionDetector::Instance().screenType)];
    splash_->setAnchored({0, height - mudImage->anchored().y});
}

void LoadingScreen_CC::hopped(const std::string& clip, const std::string& event) {
    const Hopping& way = Ways[std::size_t(CurrentAnimNumber)];
    if (event != "Play_Audio" || clip != way.clip) return;
    if (way.inMud) showAnew(*splash_);
    playSound(way.sounds[std::size_t(std::exchange(count, 1 - count))]);
}

void LoadingScreen_CC::playSound(const char* sound) const {
    if (AudioManager::Instance().isSoundEnabled()) _src_audio->playOnce(sounds().find(sound));
}

void LoadingScreen_CC::deactivated() {
    GameUIController::Instance().isCovered = false;
    if (MainScreen_Tovik* home = MainScreen_Tovik::existing()) home->DisableTovik();
    AudioManager::Instance().StartBackgroundMusicinOurStory();
    if (!GameUIController::Instance().isGamePlayMusicPlaying) return;
    BgmusicChange::BgSource().stop(); // else the home screen's tune would come back for a moment
    BgmusicChange::Instance().startGamePlayMusic();
}

} // namespace abacoro::house
