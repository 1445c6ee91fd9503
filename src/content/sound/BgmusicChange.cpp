#include "content/sound/BgmusicChange.h"

#include "base/App.h"
#include "content/sound/AudioManager.h"
#include "stage/base/Probe.h"

namespace abacoro {

namespace {

constexpr float Away = 0.3f, ComeUp = 1.3f;
constexpr float ArmPauseAfter = 5;

// A track and the way to it: the old one fades away, after a while the new one starts from its beginning and comes up.
struct Change {
    const char* track;
    float fade, wait; // seconds; the old track may still be fading when the new one starts
    float volume;
    int stopped = 0; // how often this change was called off
};
Change mainMenu{"Bg1", 1, 0.9f, 1};
Change gamePlay{"GamePlayBg1", 1.4f, 1.3f, 0.7f};
Change task{"TaskBg23", 1.4f, 1.3f, 1};
Change wordProblem{"Dance_Loop", 0.5f, 0.5f, 1};
Change toysAndStickers{"ToyAndStickerBgMusic", 1.4f, 0.9f, 0.8f};
Change goodJob{"GoodjobBgMusic", 1.4f, 0.9f, 0.8f};
Change stamps{"Bg1", 1.4f, 0.9f, 0.8f};
int changesBegun = 0; // the last to begin counts, though another may take longer

const Registered<ScenePart> part{{ScenePlace::Sound + 2, Scene::Main, [](Node& scene) {
                                      scene.need("UICanvas").addChild("BgmusicChange").add<BgmusicChange>();
                                  }}};

// "music Bg1", "music none": the tune that can be heard.
const Probe tune{"music", [](std::string_view name) -> std::string {
                     const SoundOutput& source = BgmusicChange::BgSource();
                     if (!source.isPlaying() || source.volume() == 0) return name == "none" ? "" : "there is none";
                     return source.clip->name == name ? "" : "it is " + source.clip->name;
                 }};

bool isMusicOn() { return AudioManager::Instance().MusicStatus; }

void playLooped(const char* track) {
    SoundOutput& source = BgmusicChange::BgSource();
    source.clip = sounds().find(track);
    source.loop = true;
    source.play();
}

Routine change(Change& to) {
    if (!isMusicOn()) co_return;
    const int begun = ++changesBegun, stopped = to.stopped;
    BgmusicChange::BgSource().fadeTo(Away, to.fade);
    co_await seconds(to.wait);
    if (changesBegun != begun || to.stopped != stopped) co_return;
    playLooped(to.track);
    BgmusicChange::BgSource().fadeTo(to.volume, ComeUp);
}

void callOff(Change& to) {
    ++to.stopped;
    BgmusicChange::BgSource().loop = false;
    BgmusicChange::BgSource().stop();
}

} // namespace

SoundOutput& BgmusicChange::BgSource() {
    static SoundOutput& music = sounds().channel("music");
    return music;
}

void BgmusicChange::created() {
    Singleton::created();
    BgSource().clip = sounds().find(mainMenu.track);
    BgSource().loop = true;
}

void BgmusicChange::activated() {
    AudioManager::Instance().OnMusicStatusChangedEvent.subscribe(
        *this, &BgmusicChange::AudioManager_OnMusicStatusChangedEvent);
    world().paused.subscribe(*this, &BgmusicChange::CallFromPause);
}

void BgmusicChange::started() {
    MainScreen = node().parent()->find("MainScreen");
    call("isCalledAnimationPause", ArmPauseAfter, [this] { isCalledAnimationPause = true; });
}

Routine BgmusicChange::MainMenuMusic() { return change(mainMenu); }
Routine BgmusicChange::TaskComplete23() { return change(task); }
Routine BgmusicChange::TaskCompleteWordProblem() { return change(wordProblem); }
Routine BgmusicChange::ToyStickerBgMusic() { return change(toysAndStickers); }
Routine BgmusicChange::GoodJobBgMusic() { return change(goodJob); }
Routine BgmusicChange::StampBgMusic() { return change(stamps); }
void BgmusicChange::startGamePlayMusic() { start(change(gamePlay)); }
void BgmusicChange::StopTaskComplete23() { callOff(task); }
void BgmusicChange::StopTaskCompleteWordProblem() { callOff(wordProblem); }

Routine BgmusicChange::StartPlayAgain() {
    const int begun = changesBegun;
    co_await seconds(0.7f);
    if (!isMusicOn() || changesBegun != begun) co_return; // a reward may have brought its own music meanwhile
    BgmusicChange& music = Instance();
    if (!music.MainScreen || !music.MainScreen->isShown()) {
        music.startGamePlayMusic();
        co_return;
    }
    BgSource().fadeTo(Away, 1.2f);
    co_await seconds(1.1f);
    playLooped(mainMenu.track);
    BgSource().fadeTo(0.8f, 1.1f);
}

void BgmusicChange::PlayOnLaunch() {
    if (isMusicOn()) BgSource().play();
}

void BgmusicChange::StopMainMenuMusic() {
    if (isMusicOn()) BgSource().fadeTo(0, 0.5f);
}

void BgmusicChange::StopBackgroundForFunActivities() {
    if (isMusicOn()) BgSource().fadeTo(0, 2);
}

void BgmusicChange::CallFromPause(bool IsPaused) {
    if (!isCalledAnimationPause) return;
    if (IsPaused)
        BgSource().stop();
    else if (isMusicOn())
        BgSource().play();
}

void BgmusicChange::AudioManager_OnMusicStatusChangedEvent(bool) {
    if (isMusicOn())
        BgSource().play();
    else
        BgSource().stop();
}

} // namespace abacoro
