// Tovik at home: the one figure that all rooms play on, and what he does when a clip ends. Left alone he greets,
// wonders and, once a visit, asks for his name. Whatever a room lets him play, he finds back to standing about.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/figure/Figure.h"

namespace abacoro::house {

class TovikRoomCharacterAnimations : public Singleton<TovikRoomCharacterAnimations> {
public:
    static constexpr const char* Idle = "Room_Game/Tk_N_Idle";

    // False from the tap that begins a walk or a performance. Who has taken it gives it back; dances and laughs do so
    // by ending.
    bool ButtonsClickble = true;
    // He dances with his friends; their room says so.
    bool FriendsIDleRoutineRunning = false;
    // What every button that leads somewhere asks first.
    bool isFree() const { return ButtonsClickble && !FriendsIDleRoutineRunning; }

    // Before a walk or a performance: he stops talking.
    void CheckRoutineIsRunning();
    // Puts away what a performance has brought, and frees him.
    void endPerformance();
    // Before a poke takes the place of what he does: a performance ends as if it had been played out.
    void breakOff();
    Event<> brokenOff;

    Child<Figure> TovikCCSkelton{this, "Tovik"};
    Child<Node> Radio{this, "Radio"};
    Child<Node> BlockImage{this, "BlockImage"};       // over the tray of the main room
    Child<Node> BigBlockImage{this, "BigBlockImage"}; // over the whole room

protected:
    void activated() override;
    void started() override;

private:
    void TovikCompleteCallBacks(const std::string& clip);
    void TovikEventCallBacks(const std::string& clip, const std::string& event);
    void chooseIdle();
    Routine SetIDleAnimation();

    int TovikIdleAnimCounter = 0;
    bool IsIdealAnimationCompete = false, IStovikIDleRoutineISRunning = false, _FrontBugalSound1Play = false;
};

} // namespace abacoro::house
