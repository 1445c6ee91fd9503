// The frame around every game: the slider that only a patient hand draws to its end to go home, the big Next button,
// and the way on. It knows the games by what they registered (GameMode.h), found by the top screen's name.
//
// Its node is "GamePlayClose" in the game's screen, made with
//     <use template="Templates/UIScreens/GamePlayClose"/>
// A game shows "NextButton" when it is solved and moves it to its place; it waits below the screen until then.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

class GamePlayCloseHandling : public Singleton<GamePlayCloseHandling> {
public:
    // The Next button was pressed.
    void OnNext();
    // The game goes on without that button: its last notice was closed.
    void nextScreenShow();
    // Lets the game of this screen say goodbye.
    void GamePlayCloseFunCalling(const std::string& ModeName);
    // The slider is being touched: a game that goes on by itself waits.
    bool iSCloseUIActive() const { return BlackBackground->isShown(); }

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
    Child<Button> NextButton{this, "NextButton", Need::Optional};
    Child<Node> BlackBackground{this, "BlackBackGround"};
    Child<Slider> slidermenu{this, "Slider"};
    Child<Node> HandObj{this, "Slider/HandImage"};
    Child<Node> Background{this, "Slider/Background"};
    Child<Node> CloseTargetImage{this, "Slider/CloseTargetImage"};
};

} // namespace abacoro
