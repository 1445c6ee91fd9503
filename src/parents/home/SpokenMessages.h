// The founder's recorded messages: a list whose item "Sound_n" plays the clip "Speech_n" of the speech pack. One item
// at most is open, and the app's music is silent exactly while it plays.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Component.h"
#include "stage/sound/Sound.h"

namespace abacoro::parents {

class SpokenMessages : public Component {
public:
    // Pauses; the item stays open.
    void StopSoundifPlaying();

protected:
    void created() override;
    void activated() override;
    void deactivated() override;

private:
    static constexpr int None = -1;

    void onSpeechNormalPlayButtonClicked(int index);
    void OnDownloadSpeechContentPack(bool hasCome);
    void waitFor(int index);
    void open(int index);
    void close();
    void setPlaying(bool plays);
    void CurrentSpeechPlay();
    void showProgress();
    void showLengths();
    Node& item(int index) const;

    SoundOutput thisAudioSource{sounds()};
    int CurrentPlayClip = None; // the open item
    int awaited_ = None;        // plays when the pack has come
    bool isPlaying_ = false;
    static inline bool isSpeechButtonClick = false;
};

} // namespace abacoro::parents
