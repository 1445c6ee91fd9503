// The screen of Tovik's house. It takes the place of the home screen while it is open.
#include "content/sound/BgmusicChange.h"
#include "core/display/CanvasAutoScalar.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/Keys.h"
#include "house/GardenGate.h"
#include "house/rooms/TovikRoomAnimations.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {

class TovikRoomRewamp : public Component {
protected:
    void created() override {
        gate_->isTovikFree = [] { return TovikRoomCharacterAnimations::Instance().isFree(); };
        gate_->OnPassage.subscribe(*this, [this] {
            TovikRoomCharacterAnimations::Instance().ButtonsClickble = false;
            IsTransitioningToGarden = true;
        });
    }

    void activated() override {
        GameUIController::Instance().DisableMainMenu();
        Storage::set(keys::HouseEntered, 1);
        CanvasAutoScalar::Instance().ResetToDefaultPosition(*this);
        BgmusicChange::Instance().stop("MainMenuMusic");
        BgmusicChange::Instance().StopMainMenuMusic();
    }

    void deactivated() override {
        if (GameUIController* screens = GameUIController::existing()) screens->EnableMainMenu();
        BgmusicChange* music = BgmusicChange::existing();
        if (music && !IsTransitioningToGarden) music->start("MainMenuMusic", BgmusicChange::Instance().MainMenuMusic());
    }

private:
    Child<GardenGate> gate_{this, "Corners"};
    bool IsTransitioningToGarden = false;
};
const ComponentType<TovikRoomRewamp> type{"TovikRoomRewamp"};

// From a side room the back key leads to the main room, and from there out.
bool goBack(const std::string& top) {
    TovikRoomAnimations* rooms = top == "TovikRoomRewamp" ? TovikRoomAnimations::existing() : nullptr;
    if (!rooms) return false;
    if (rooms->TovikState != PresentRoom::TovikRoom) {
        rooms->OnCloseButtonPressed(nullptr);
    } else {
        StackManager::OnBeforeBack.raise();
        StackManager::Instance().closeTop();
    }
    return true;
}
const Registered<BackKeyRow> backKey{{13, goBack}};

} // namespace
} // namespace abacoro::house
