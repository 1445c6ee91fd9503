// A tap on a button of a screen, of those for grown-ups above all:
//
//     onTap(*share_, {.blocks = 0.5f, .bounces = true}, [this] { share(); });
//     closeAtTap(*close_);
//
// It counts only while the input gate is open and its screen is on top: the keyboard's focus can linger beneath a
// popup, and the back key can close a screen before its button has acted.
#pragma once

#include <functional>

#include "base/Stage.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

using Click = void (*)();
void usualClick();
// The panel's click and ring while the panel is open, else the usual click.
void grownUpClick();

struct TapStyle {
    float blocks = 0; // seconds for which a tap closes the input gate
    float after = 0;  // seconds until it acts, unless its screen has been closed or covered by then
    bool bounces = false;
    Click click = usualClick;
};
void onTap(Button& button, const TapStyle& style, std::function<void()> action);
// For a button that only closes its screen. The second of two quick taps must not hit what lies beneath.
void closeAtTap(Button& button, const TapStyle& style = {.blocks = 0.5f});
// The cross of a sheet that lies over the settings.
constexpr TapStyle SheetCloses{.blocks = 0.8f, .after = 0.3f, .bounces = true};

// ---- for a button that has more to ask or to do

// Whether a tap on this button or screen counts. If so it clicks, and closes the input gate for `blocks` seconds.
bool takesTap(const Node& place, float blocks = 0, Click click = grownUpClick);
// The same, and the button bounces.
bool bouncesAtTap(Node& button, float blocks, Click click = grownUpClick);
// The same, and it acts `delay` and another 0.35 s later, unless it has been hidden or covered by then.
bool actsAfterTap(Node& button, float blocks, std::function<void()> action, float delay = 0.4f,
                  Click click = grownUpClick);

// Closes the screen that `place` is part of. False if that is not on top.
bool closeIfOnTop(const Node& place);

} // namespace abacoro
