// The gate that every tap passes. Whoever answers a tap asks `canInput` first and then closes the gate for as long as
// its animation runs, so that a child's repeated taps do nothing. It counts real time.
//
// The newest block decides when the gate opens again, even if an older one asked for longer.
#pragma once

#include "base/Registry.h"
#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

// Asked before the device's back key is passed on, and only for the key: not for a Back that code calls. One that
// returns true has dealt with it.
struct BackKeyVeto {
    int place = 0;
    std::function<bool()> takesKey;
};

class InputController : public Singleton<InputController> {
public:
    static bool canInput() { return open_; }

    // With `isDisableInputSystem` buttons and drags rest, too, not only those who ask.
    static void DisableInputForDelay(float delay, bool isDisableInputSystem = false);
    // Until EnableInput or the end of a later timed block, but never longer than the owner is active.
    static void DisableInput(Component& owner);
    static void EnableInput();

    // The device's back key, when the gate lets it through.
    static inline Event<> OnBackButtonPressedEvent;
    // The gate closed (false) or opened (true): controls that show it listen.
    static inline Event<bool> OnGateChanged;

    // Set while a screen that answers the back key itself is up.
    bool IsIntialHelpEnable = false;

protected:
    void frame() override;
    void destroyed() override { EnableInput(); }

private:
    void close();
    void passBackKey();

    static inline bool open_ = true;
    enum class Until { Time, OwnerEnds } until_ = Until::Time;
    double opensAt_ = 0;
    Ref<Component> owner_;
};

} // namespace abacoro
