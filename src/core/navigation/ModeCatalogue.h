// All game buttons of the home screen, as data: where each stands, what it opens, and what is asked or fetched before.
// A game registers what it does (GameMode.h); its button stands here.
#pragma once

#include <span>
#include <string_view>

namespace abacoro {

// The three groups of the home screen, and none of them open.
enum class ModeName { AdditionModes, SubstractionModes, FunMode, None };

struct ModeButton {
    std::string_view field; // its node's name; its picture is called the same
    ModeName group;
    std::string_view visibleKey; // the child's setting that hides it
    std::string_view screen;     // of the game

    // How its screen comes after the friends' walk has covered the hub.
    enum class Opening {
        Quick,       // a second later
        Slow,        // while the scenery is built, after 2.2 s
        FromPack,    // the whole screen lies in the pack
        AfterChoice, // like Quick, once a level has been chosen
    } opening = Opening::Quick;

    std::string_view choice = {}; // the popup that asks for a level first
    float delay = 0.4f;           // after the bounce of its button
    bool subtracts = false;       // of two games with one screen: the subtracting one

    std::string_view pack = {};     // the content pack that it needs
    std::string_view badgeKey = {}; // on the device: 1 once it has been opened, before that it is "new"
    bool clearsBadge = true;        // else the game itself writes that key
    std::string_view event = {};    // a link of this name makes it "new" again
    std::string_view alertKey = {}; // on the device: something in it is new until this is 1

    float wait = 1;                   // between the walk and the screen
    bool music = true;                // music during the game
    bool hubMusic = true;             // else the hub's music fades out first
    bool hidesLeaf = false;           // the leaves in the wind rest from then on
    bool keepsHidden = false;         // complete, but its button never shows
    bool isExtra = false;             // hidden until a grown-up shows it, and new only once its pack has come
    bool needsPackToBeListed = false; // in the settings
};

// In the order in which they stand in their rows.
std::span<const ModeButton> modeButtons();
const ModeButton* modeButton(std::string_view field);

// Whether the child who plays now has this game, and giving or hiding it.
bool isOffered(const ModeButton& mode);
void offer(const ModeButton& mode, bool isShown);

} // namespace abacoro
