// The start-up scene. It opens the content packs that are on the device, while four friends introduce themselves over
// a bar that fills; then the main scene takes over. Without the introduction, which parents can switch off, the main
// scene comes as soon as the packs are open; so it does at a tap, from the second start on.
#pragma once

#include "stage/text/Text.h"
#include "startup/Intro_Video_Friends.h"

namespace abacoro::startup {

class LoadingScreen : public Component {
public:
    bool VideoPlaying = false; // the introduction is on in this launch

    // There is nothing left to wait for but the introduction.
    void LoadNextScene() const;

    void onDown(const Pointer&) override { isTapped_ = true; }

protected:
    void created() override;
    void started() override;

private:
    void showLoadingText();
    static void countLaunch();
    static bool isIntroductionOn();
    Routine LoadContentPacksFromAssetPacks();
    Routine introduce();
    Routine endAtTap();
    Routine BarFill();
    Routine CallDealy(int startValue, int stopValue);
    void showProgress(int percent);

    Child<Intro_Video_Friends> objIntro_Video_Friends{this, ""};
    Child<Node> SplashImage{this, "SplashImage"};
    Child<Text> txtLoadingScreen{this, "progressBar/txtLoadingScreen"};
    Child<Node> bar_{this, "progressBar/Bar"}, bead_{this, "progressBar/Bar/Track/Bead"};
    Child<Picture> PercentageFill{this, "progressBar/Bar/Fill"};
    Child<Text> txtPercentage{this, "progressBar/Bar/txtPercentage"};
    int progress_ = -1;
    bool arePacksOpen_ = false, isTapped_ = false;
};

} // namespace abacoro::startup
