// The root of everything seen in the main scene, and what all screens do alike: the bounce of a pressed button, the
// short delay before it acts, the friends' walk between two screens, hiding and showing the hub.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

// What the child has chosen on the home screen for the game that it opens. The game takes it along.
struct GameChoice {
    bool isPracticeAddition = true;   // of two games with one screen: the adding one
    std::string PracticeGameModeName; // of a practice board: "Beginner", "Intermediate" or "Advance"
    std::string GameModeType;         // of the numbers: "Easy", "Medium" or "Hard"
};

class GameUIController : public Singleton<GameUIController> {
public:
    // ---- a tap, from the finger to the action
    // The whole of it but the click: asks the input gate, closes it for `blockSeconds`, bounces, and acts `delay` and
    // another 0.35 s later. Until then taps on this and other such buttons do nothing. False if the tap was not taken.
    bool press(Node& button, float blockSeconds, std::function<void()> action, float delay = 0.4f);
    bool actsSoon() const { return actsSoon_; } // a pressed button has not acted yet
    // Its parts. The callback comes `SetDelay` and another 0.35 s later.
    void Object_Scale_Animation(Node* thisTransform, float SetDelay = 0);
    void Popup_Open_Delay(float SetDelay, std::function<void()> callback);

    // ---- the hub behind the games
    void ShowLeaves();
    void DisableMainMenu();
    void EnableMainMenu();
    // Asks whoever has the friends' walk to show it over the screen.
    static inline Event<> OnShowLeaves;

    void OpenURL_Common(const std::string& URL);
    // Tells for a moment that another child plays now.
    void OnSuccessUserChange();

    // ---- what screens ask
    static bool isSpeechAvailable();
    static bool IsOurstoryVideoEnable();
    static bool IsMessageForAdultsEnable();
    static bool IsRTLlangugaes();
    static bool TallScreenSize();
    static bool ExtraTallScreenSize();

    // What all screens of the main scene are opened under.
    Node& UICanvas() const { return node(); }
    // The hub's root; the hub tells it. It is hidden while a game is open.
    Ref<Node> MainMenu;
    Child<Node> ExitToast{this, "ExitToast", Need::Optional};
    Child<Node> ChangeUserSuccessPopup{this, "ChangeUserSuccessPopup", Need::Optional};

    GameChoice chosen;      // until the game opens
    bool isCovered = false; // the meadow between two screens hides what is behind it
    bool isGamePlayMusicPlaying = false;
    bool isGoodJobScreenPresent = false;
    std::string ShopUrlToRedirect;

private:
    Routine showSuccess();
    bool actsSoon_ = false;
};

} // namespace abacoro
