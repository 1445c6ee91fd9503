// The screen of Tovik's house. It takes the place of the home screen while it is open, and has the gate to the garden,
// which comes in a pack of its own.
#include "base/InputController.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/InternetConnectionController.h"
#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "core/display/CanvasAutoScalar.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "house/rooms/TovikRoomAnimations.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/base/Log.h"
#include "stage/device/Delivery.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::house {
namespace {

const std::string GardenPack = AssetDeliveryController::TovikGardenBundle;
constexpr float GateBlocks = 1, CoverScale = 50, CoverGrows = 0.3f;

const ContentPack* gardenPack() { return GameAssetManager::GetContentPackForName(GardenPack); }
// Empty until the pack is open.
std::string gardenTemplate() {
    const std::string file = gardenPack() ? gardenPack()->path("Screen-5") : std::string();
    return file.substr(0, file.rfind('.'));
}

class TovikRoomRewamp : public Component {
protected:
    void created() override { gate_->clicked.subscribe(*this, &TovikRoomRewamp::OnClickToyGarden); }

    void activated() override {
        GameUIController::Instance().DisableMainMenu();
        AssetDeliveryController::OnFetchingChanged.subscribe(*this, &TovikRoomRewamp::showGate);
        AssetDeliveryController::OnTovikGardenBundleDownload.subscribe(*this, [this](bool) { showGate(); });
        Storage::set("TovikRoomOpen", 1);
        CanvasAutoScalar::Instance().ResetToDefaultPosition(*this);
        BgmusicChange::Instance().stop("MainMenuMusic");
        BgmusicChange::Instance().StopMainMenuMusic();
    }

    void started() override {
        showGate();
        if (gate_->isActive() && !gardenPack() && !obstacle()) fetchGarden();
    }

    void deactivated() override {
        if (GameUIController* screens = GameUIController::existing()) screens->EnableMainMenu();
        BgmusicChange* music = BgmusicChange::existing();
        if (music && !IsTransitioningToGarden) music->start("MainMenuMusic", BgmusicChange::Instance().MainMenuMusic());
    }

private:
    void showGate() {
        const bool isComing = AssetDeliveryController::Instance().isFetching(GardenPack), isThere = gardenPack();
        Node& gate = gate_->node();
        gate.setActive(isThere ? !gardenTemplate().empty() : !Delivery::shipped(GardenPack).empty());
        gate.need("DowloadICon").setActive(!isThere && !isComing);
        gate.need("ProgressIcon").setActive(!isThere && isComing);
        gate.need("AlertICon").setActive(isThere && Storage::getInt("ISTovikGardenOpen") == 0);
    }

    // The notice that tells why the garden cannot be fetched now; null if it can.
    static const char* obstacle() {
        if (!InternetConnectionController::IsInternetAvailable()) return "NewCCInternetError";
        return ConstantData::ISRunningLowMemory() ? "NewCCSpaceError" : nullptr;
    }

    static void fetchGarden() {
        AssetDeliveryController& packs = AssetDeliveryController::Instance();
        packs.start(packs.LoadTovikGardenBundle());
    }

    void OnClickToyGarden() {
        if (!InputController::canInput() || !TovikRoomCharacterAnimations::Instance().isFree()) return;
        InputController::DisableInputForDelay(GateBlocks);
        AudioManager::Instance().PlayButtonClickSound();
        GameUIController::Instance().Object_Scale_Animation(&gate_->node());
        if (gardenPack()) return SpawnnewCCScreen();
        if (AssetDeliveryController::Instance().isFetching(GardenPack)) return;
        if (const char* notice = obstacle())
            StackManager::Instance().SpawnUIScreen(notice);
        else
            fetchGarden();
    }

    void SpawnnewCCScreen() {
        if (!hasTemplate(gardenTemplate())) return logOnce(GardenPack + ": the garden cannot be read");
        TovikRoomCharacterAnimations::Instance().ButtonsClickble = false;
        IsTransitioningToGarden = true;
        Storage::set("ISTovikGardenOpen", 1);
        showGate();
        Whitetransition->setActive(true);
        scaleTo(*Whitetransition, CoverScale, CoverGrows).ease(Ease::Linear).then(&TovikRoomRewamp::changeToGarden);
    }

    static void changeToGarden() {
        StackManager& stack = StackManager::Instance();
        StackManager::OnBeforeBack.raise();
        stack.closeTop();
        world().seedFor("NewActivityCC");
        Node* garden = spawn(gardenTemplate(), GameUIController::Instance().UICanvas());
        if (!garden) return void(stack.SpawnUIScreen("TovikRoomRewamp"));
        garden->setName("NewActivityCC");
        stack.PushScreen(garden);
    }

    Child<Button> gate_{this, "Corners/GardenGate"};
    Child<Node> Whitetransition{this, "Corners/Whitetransition"};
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
