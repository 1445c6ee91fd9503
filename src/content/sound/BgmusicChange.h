// The music in the background: one output that changes between six tracks, each faded in as the one before fades out.
//
// Every change is a routine that the caller runs: if that goes inactive in the middle, the rest does not happen. While
// the child's music is off, nothing changes.
#pragma once

#include "base/Singleton.h"
#include "stage/sound/Sound.h"

namespace abacoro {

class BgmusicChange : public Singleton<BgmusicChange> {
public:
    static SoundOutput& BgSource(); // whoever has to may fade it

    Routine MainMenuMusic();
    void startGamePlayMusic(); // runs on its own
    Routine TaskComplete23();
    Routine TaskCompleteWordProblem();
    Routine ToyStickerBgMusic();
    Routine GoodJobBgMusic();
    Routine StampBgMusic();
    // After the next and the replay button: back to the track of where the child is.
    Routine StartPlayAgain();

    void PlayOnLaunch();
    // Both leave the output playing silently.
    void StopMainMenuMusic();
    void StopBackgroundForFunActivities();
    // These end a change to the track of a solved board, too, whoever runs it.
    void StopTaskComplete23();
    void StopTaskCompleteWordProblem();

    void CallFromPause(bool IsPaused);

protected:
    void created() override;
    void activated() override;
    void started() override;

private:
    void AudioManager_OnMusicStatusChangedEvent(bool obj);

    Ref<Node> MainScreen; // shown while the child is on the home screen
    bool isCalledAnimationPause = false;
};

} // namespace abacoro
