// From the tap on a game's button to the game.
#include <algorithm>

#include "base/InputController.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "data/StoreEventManager.h"
#include "hub/MainMenu.h"
#include "hub/Motion.h"
#include "stage/device/Device.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {
constexpr float LaunchBlock = 1.5f, KeyboardChoiceBlock = 1;
constexpr float SceneryWait = 1.2f; // for games that build a large scenery
} // namespace

void MainMenu::onModeButton(const ModeButton& mode) {
    if (!InputController::canInput()) return;
    Node& pressed = *button(mode.field);
    if (!isThere(mode)) return fetch(mode);

    const bool asksLevel = mode.opening == ModeButton::Opening::AfterChoice;
    const float block = asksLevel && world().input.keyboardMode ? KeyboardChoiceBlock : LaunchBlock;
    if (!GameUIController::Instance().press(
            pressed, block, [this, &mode] { begin(mode); }, mode.delay))
        return;
    AudioManager& audio = AudioManager::Instance();
    asksLevel ? audio.PlayButtonClickSound() : audio.PlayGameplayClickSound();
    isLeaving_ = true;
    if (mode.hidesLeaf) WindLeaf->setActive(false);
}

// ---- the pack

bool MainMenu::isThere(const ModeButton& mode) const {
    if (mode.pack.empty()) return true;
    const ContentPack* pack = GameAssetManager::GetContentPackForName(std::string(mode.pack));
    return pack && (mode.opening != ModeButton::Opening::FromPack || pack->contains(mode.screen));
}

// The game does not open by itself when its pack has come: the next tap opens it.
void MainMenu::fetch(const ModeButton& mode) {
    InputController::DisableInputForDelay(LaunchBlock);
    if (!mode.choice.empty()) {
        GameUIController::Instance().Object_Scale_Animation(button(mode.field).get());
        AudioManager::Instance().PlayGameplayClickSound();
    }
    AssetDeliveryController& packs = AssetDeliveryController::Instance();
    if (ConstantData::ISRunningLowMemory())
        StackManager::Instance().SpawnUIScreen("NewCCSpaceError");
    else if (isOnlineElseTell())
        packs.start(packs.LoadModeBundle(std::string(mode.pack), true));
}

// A ring while a game's pack is on its way, an arrow while it is missing.
void MainMenu::showDownloads() {
    for (const ModeButton& mode : modeButtons()) {
        const bool isComing = AssetDeliveryController::Instance().isFetching(std::string(mode.pack));
        button(mode.field)->need("download").setActive(!isComing && !isThere(mode));
        button(mode.field)->need("downloading").setActive(isComing);
    }
    updateBadges();
}

// "New" marks are only for games that can be opened.
void MainMenu::updateBadges() {
    const bool online = Device::isOn("network");
    for (const ModeButton& mode : modeButtons()) {
        const bool opens = isThere(mode) || (online && !mode.isExtra);
        const auto isNew = [&](std::string_view key) { return opens && !key.empty() && Storage::getInt(key) != 1; };
        Node& marked = *button(mode.field);
        marked.need("badge_animation").setActive(isNew(mode.badgeKey));
        marked.need("alert").setActive(isNew(mode.alertKey));
    }
}

void MainMenu::tellOfFailure() const {
    if (isOnTop()) tellOffline();
}

// ---- the game

void MainMenu::begin(const ModeButton& mode) {
    clearBadge(mode);
    GameUIController::Instance().chosen = {.isPracticeAddition = !mode.subtracts};
    if (mode.choice.empty()) {
        start("open", open(&mode));
        return;
    }
    chosen_ = &mode;
    StackManager::Instance().SpawnUIScreen(std::string(mode.choice));
}

// A game is new until it has been opened. A link that names it makes it new once more.
void MainMenu::clearBadge(const ModeButton& mode) {
    if (mode.badgeKey.empty() || !mode.clearsBadge) return;
    Storage::set(mode.badgeKey, 1);
    std::string& event = StoreEventManager::Instance().myEventName;
    const bool named = !mode.event.empty() && event == mode.event;
    if (named) event.clear();
    button(mode.field)->need("badge_animation").setActive(named);
}

void MainMenu::startChosen() {
    if (!chosen_) return;
    AudioManager::Instance().PlayGameplayClickSound();
    start("open", open(std::exchange(chosen_, nullptr)));
}

void MainMenu::LoadDualPlayerMode() { start("open", open(modeButton("DualPlayerMode"))); }

// The friends walk past and cover the hub; behind them the game is built. The gate stays closed until it is there.
Routine MainMenu::open(const ModeButton* mode) {
    using enum ModeButton::Opening;
    GameUIController& ui = GameUIController::Instance();
    const float wait = mode->wait + (mode->opening == Slow ? SceneryWait : 0);
    InputController::DisableInputForDelay(std::max(wait + 0.2f, mode->choice.empty() ? 0 : LaunchBlock));
    isLeaving_ = true;
    if (!mode->hubMusic) BgmusicChange::Instance().StopMainMenuMusic();
    ui.ShowLeaves();
    co_await seconds(mode->wait);
    ui.isGamePlayMusicPlaying = mode->music;
    if (mode->opening == Slow) co_await seconds(SceneryWait);

    if (StackManager::Instance().SpawnUIScreen(std::string(mode->screen)) || mode->opening != FromPack) co_return;
    ui.isGamePlayMusicPlaying = false;
    tellOffline();
}

} // namespace abacoro::hub
