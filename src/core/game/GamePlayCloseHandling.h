// The frame around every game: the slider that only a patient hand draws to its end to go home, the big Next button,
// and the way on.
//
// Its node is "GamePlayClose" in the game's screen, made with
//     <use template="Templates/UIScreens/GamePlayClose"/>
// "NextButton" waits below the screen until a game or a reward asks for it.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

class GamePlayCloseHandling : public Singleton<GamePlayCloseHandling> {
public:
    static GamePlayCloseHandling& Instance() = delete; // there is none without a game: ask existing()

    // The Next button comes from below, calls for attention and takes the keyboard's focus. It answers one tap.
    static constexpr float NextComesIn = 0.45f;
    void showNext(float seconds = NextComesIn);
    void hideNext();
    void showHomeSlider(bool shown);

    // The game goes on: Next was pressed, or a reward or a notice is over.
    void nextScreenShow();
    // Lets the game of this screen say goodbye.
    void GamePlayCloseFunCalling(const std::string& ModeName);
    // The slider is being touched: a game that goes on by itself waits.
    bool iSCloseUIActive() const { return BlackBackground->isShown() && BlackBackground->catchesTouches; }

    // Something is being dragged. Only one thing is at a time, and the slider does not answer meanwhile.
    static inline bool isDragObject = false;

    void read(const Attributes& attributes) override;

    // ---- what happens to the slider
    void OnPointerEnter();
    void OnDragBegin();
    void OnCloseSlider(float value);
    void OnDRagingEnd();
    void OnPointerExit();

protected:
    void created() override {} // the frame of a new game may come before the old one has gone
    void started() override;
    void deactivated() override { isDragObject = false; }

private:
    void hideHand();
    void showSlider(bool touched);
    void reset();

    bool isClose = false;          // the slider stays where it is when the finger leaves it
    Ref<Node> SelectedPuzzlePiece; // a game's chosen piece would lie over the slider
    Child<Button> NextButton{this, "NextButton"};
    Child<Node> BlackBackground{this, "BlackBackGround"};
    Child<Slider> slidermenu{this, "Slider"};
    Child<Node> HandObj{this, "Slider/HandImage"};
    Child<Node> Background{this, "Slider/Background"};
    Child<Node> CloseTargetImage{this, "Slider/CloseTargetImage"};
};

} // namespace abacoro
