// The ways through the house. Its three rooms lie side by side in "MainContainer", which slides along while Tovik
// walks: the family to the viewer's left, the friends to the right. docs/house.md tells what a side room has to do.
#pragma once

#include <string>

#include "base/Registry.h"
#include "house/rooms/CharacterManager.h"
#include "stage/widgets/Controls.h"

namespace abacoro::house {

enum class PresentRoom { TovikRoom, FriendsRoom, FamilyRoom };

// A room beside the main one. Without its registration no button leads there.
//     const Registered<SideRoom> room{{.room = PresentRoom::FamilyRoom, .look = "Templates/House/FamilyRoom"}};
struct SideRoom {
    int place = 0;
    PresentRoom room;
    const char* look; // its template; the middle of its root is the middle of the room
};

class TovikRoomAnimations : public Singleton<TovikRoomAnimations> {
public:
    // Where he is; during a walk, where he came from.
    PresentRoom TovikState = PresentRoom::TovikRoom;
    bool TovikRoomItemsClickble = true; // false while he is out of it

    // He sets off to a side room, and needs so many seconds. That room ends the walk (the clip that ends in "_R",
    // StopLoopAudio) and frees him (ButtonsClickble).
    static inline Event<float> ClickOnFamilyButtonEvent, ClickOnFriendsButtonEvent;
    // He sets off from a side room to the main room.
    static inline Event<> CloseButtonPressedEvent;
    // He was tapped in a side room.
    static inline Event<> OnTovikButton;

    static bool hasRoom(PresentRoom room);
    // How large figures are in the side rooms, on a screen of the present shape.
    static float figureScale();
    // Below 1 on a screen that is narrower than 4:3. The buttons shrink by it, so that they stay in sight.
    static float narrowing();

    // Brings the keyboard's frame back, after what it sat on was hidden or covered.
    void showFocus();

    // What the buttons do; nothing while he is not free. Only the back key comes without a button.
    void walkTo(PresentRoom room, Node& button);
    void OnCloseButtonPressed(Node* button);

protected:
    void created() override;
    void started() override;

private:
    Routine walkOut(PresentRoom room);
    Routine SetLionBackTOTovikRoom();
    Routine SetLeftReverseAnimation(bool ismovingLeft);
    void setOff(bool ismovingLeft);
    void arriveIn(PresentRoom room);
    Node& placeOf(PresentRoom room) const;
    Vec2 standIn(PresentRoom room) const;
    void Setnavigation();

    Child<Node> Content{this, "MainContainer"};
    Child<Node> main_{this, "MainContainer/MainRoom"};
    Child<Node> CenterOfFamily{this, "MainContainer/CenterOfFamily"};
    Child<Node> CenterOfFriends{this, "MainContainer/CenterOfFriends"};
    Child<Node> TovikRoomBottompanel{this, "MainContainer/MainRoom/BottomPanel"};
    Child<Button> TovikButton{this, "MainContainer/Character/Tovik/TovikButton"};
    Child<Node> corners_{this, "Corners"};
    Child<Button> BackButton{this, "Corners/BackButton"};
};

} // namespace abacoro::house
