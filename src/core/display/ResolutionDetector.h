// Watches the shape of the screen. Screens lay themselves out for one of eight classes and again when it changes.
#pragma once

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

// From nearly square to very wide; a wider screen is less tall.
enum class ScreenType { BelowExtraTallFold6, ExtraTallFold6, ExtraTall, Tall, NormalTall, Normal, Wide, ExtraWide };

class ResolutionDetector : public Singleton<ResolutionDetector> {
public:
    float AspectRatio = 1.5f; // width by height
    ScreenType screenType = ScreenType::Normal;

    // Width and height in pixels. Comes within 0.4 s after a change, and once after the app was away.
    static inline Event<Vec2> OnResolutionChangedEvent;

    // `split`: the app shares the screen with another one.
    static ScreenType classOf(float ratio, bool split);
    // The shape that a screen too square or too wide is shown in, between bars; 0 if it is neither.
    static float bandFor(float ratio, bool split);

    // Pixels on each side that a cut-out hides.
    struct Edges {
        float left = 0, top = 0, right = 0, bottom = 0;
    };
    static Edges hiddenEdges();
    static inline float NotchDifference = 0; // pixels of width lost to them

    void CheckResolution();
    void CheckResolutionManually();

    // The pause overlay. Games that follow touches themselves rest while it is shown.
    void CheckForPauseGame();
    void ResumeGame();
    bool GamePauseEnable = false;

protected:
    void created() override;
    void started() override;

private:
    void CalculateAspectRation();
    void UpdateLetterboxing();

    Vec2 currentResolution_;
    Ref<Node> GamePause;
};

} // namespace abacoro
