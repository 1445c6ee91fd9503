// The room of Tovik's father, mother and baby, and of their cat. Left alone, they take turns to show what they like.
#include "base/Chance.h"
#include "base/InputController.h"
#include "base/Lists.h"
#include "house/rooms/VisitedRoom.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::house {
namespace {

// Each begins to wave a moment before Tovik turns to them.
constexpr float Ahead = 0.5f;
const Scene Introduction{
    {{{"Tovik", {"Room_Game/Family/Tk_N_Let me introduce you"}}}, "FamilyIntro"},
    {{{"Wall/Father", {"Room_Game/Dad_N1_This is my dad He is"}}}, nullptr, Ahead},
    {{{"Tovik", {"Room_Game/Family/Tk_N_This is my dad He is"}}}, "FatherIntro"},
    {{{"Wall/Mother", {"Room_Game/Mom_N_Meet my lovely mom"}}}, nullptr, Ahead},
    {{{"Tovik", {"Room_Game/Family/Tk_N_Meet my lovely mom"}}}, "MotherIntro"},
    {{{"Wall/Baby", {"Room_Game/BG_N1_Here is the baby Always"}}}, nullptr, Ahead},
    {{{"Tovik", {"Room_Game/Family/Tk_N_Here is the baby Alway"}}}, "BabyIntro"},
};
const Beat Vacation{{{"Tovik", {"Room_Game/Family/Tk_N_That is my family on vacation"}}}, "FamilyonVacationSound"};
const std::vector<std::string> CatAnswers[] = {{"Room_Game/Cat_N_Laugh"},
                                               {"Room_Game/Cat_N_Meaw"},
                                               {"Room_Game/Cat_N_Meaw_small"},
                                               {"Room_Game/Cat_N_Scared_jump"},
                                               {"Room_Game/Cat_Meaw_Laugh_P", "Room_Game/Cat_Meaw_Laugh_R"}};
constexpr const char* Performers[] = {"Baby", "Father", "Mother"};

// Seconds.
constexpr float BetweenPerformances = 3, CatBlocks = 1.5f, PauseAfterCat = 5, LampBlocks = 1, PauseAfterLamp = 2;

class FamilyRoomAnimations : public VisitedRoom {
public:
    FamilyRoomAnimations()
        : VisitedRoom({.room = PresentRoom::FamilyRoom,
                       .walkEnds = "Common/Happy_Walk/Tk_Happy_Walk_Right_R",
                       .panelAfter = 0,
                       .pastimeAfter = 0,
                       .leastPause = 0,
                       .photo = "Photo 1",
                       .tale = Vacation,
                       .pauseAfterTale = 2}) {}

protected:
    void created() override {
        VisitedRoom::created();
        Cat->touch->clicked.subscribe(*this, [this] { OnCatButtonClick(); });
        for (Button* button : {lamp_.get(), Window.get()})
            button->clicked.subscribe(*this, [this] { OnLampAndWidowButtonClick(); });
    }
    Scene introduction() override { return Introduction; }
    Routine pastime() override {
        co_await seconds(ChacterButtonClick(Performers[performed_++ % std::size(Performers)]));
        resumeAfter(BetweenPerformances);
    }

private:
    // She answers from the first moment on, also while Tovik still comes in.
    void OnCatButtonClick() {
        if (!InputController::canInput()) return;
        InputController::DisableInputForDelay(CatBlocks);
        watchFor(PauseAfterCat);
        Cat->figure->playInTurn(anyForShow(CatAnswers));
    }

    // The curtains are drawn while the lamp is on.
    void OnLampAndWidowButtonClick() {
        if (!takesTap(LampBlocks)) return;
        IsLampon = !IsLampon;
        const char* curtains = IsLampon ? "CurtainCloseSound" : "CurtainopenSound";
        watchFor(lengthOf(sound().find(curtains)) + PauseAfterLamp);
        lamp_->node().need<Machine>().play(IsLampon ? "Lamp_On" : "Lamp_Off");
        Window->node().need<Machine>().play(IsLampon ? "Curtains_Drawn" : "Curtains_Open");
        sound().playOnce("Family_LampSound");
        sound().playOnce(curtains);
    }

    Child<Resident> Cat{this, "Floor/Cat"};
    Child<Button> lamp_{this, "Wall/Lamp"};
    Child<Button> Window{this, "Wall/Window"};
    std::size_t performed_ = 0;
    bool IsLampon = false;
};

const ComponentType<FamilyRoomAnimations> type{"FamilyRoomAnimations"};
const Registered<SideRoom> room{{.room = PresentRoom::FamilyRoom, .look = "Templates/House/FamilyRoom"}};

} // namespace
} // namespace abacoro::house
