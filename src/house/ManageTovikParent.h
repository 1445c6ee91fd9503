// What the visiting Tovik does: his shows between two tasks, and how he waits when nothing is asked of him.
//
// A show lasts as long as he is away from home. If its screen goes, he goes home, and the show is over.
#pragma once

#include <string>

#include "house/MainScreen_Tovik.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::house {

class ManageTovikParent : public Component {
public:
    // Jump, Brush, BalloonRelease or PeekBoo. He comes to the screen, and at the end the game goes on.
    void StartShow(_TovikState show, Node& screen);

    // Silent while the child has switched sounds off.
    void PlayClip(const char* clip, float Delay = 0);

    _TovikState _currentTovikState = _TovikState::None;
    int TovikIdleAnimCounter = 0; // how long he has waited, in clips
    Child<SoundSource> src_audio{this, ""};
    Child<Node> BalloonPop{this, "BalloonPop"}; // where a balloon bursts at his finger

protected:
    void activated() override;
    void deactivated() override;

private:
    Routine StartJumpAnimation();
    Routine StartBrushAnimation();
    Routine StartBalloonReleaseAnimation();
    Routine StartPickabooAnimation();
    void handBack();

    Tween enter(Vec2 place);
    Tween leave();

    Routine TovikLeftRightMove();
    void countToThree(float firstGap, float secondGap);
    Routine BalloonAnim();
    struct HidingPlace {
        const char* heap;
        float side;
    };
    Routine peekOut(Ref<Node> heaps, HidingPlace place, bool isLast);

    void _tovikCharacter_Anim_Event_callbacks(const std::string& clip, const std::string& event);
    void _tovikCharacter_Anim_Complete_callbacks(const std::string& clip);

    Child<Figure> tovik_{this, ""};
    Child<Node> BalloonwithHand{this, "BalloonwithHand"};
    int jumpSoundCounter = 0, jumpCounter = 0, BallonPath = 0;
};

} // namespace abacoro::house
