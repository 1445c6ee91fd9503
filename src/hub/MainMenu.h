// The home screen: Tovik and the three groups of games, and the games of the group that is open. The first screen of
// the app, and the one that every game comes back to. MainMenu.cpp has its life, ModeGroups.cpp the groups and their
// rows, ModeLaunch.cpp the way into a game; side buttons, helps, the child's name and the figures are components of
// their own.
//
// What the buttons are stands in ModeCatalogue.h.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Singleton.h"
#include "core/navigation/ModeCatalogue.h"
#include "hub/SideButtons.h"
#include "hub/life/HubLife.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::hub {

class MainMenu : public Singleton<MainMenu> {
public:
    // ---- the groups
    // One of the group buttons: "AdditionBtn", "SubstractionBtn" or "Fun Games".
    void OnNewModeButtonClick(Node& selectedMode);
    void OnHomeButtonClick(Node& homeBtn);
    // Shows the games of the open group that the child may play, and puts them into rows. While no group is open
    // it does nothing.
    void CheckVisibility();
    ModeName CurrentModeName = ModeName::None;
    int totalVisibleCount = 0;

    // ---- the games
    void onModeButton(const ModeButton& mode);
    // A choice popup calls this when the child has chosen: the game that it asked for opens.
    void startChosen();
    void LoadDualPlayerMode();
    // The button of a game, by its field in the catalogue.
    Ref<Node> button(std::string_view field) const;

    // ---- for its own parts
    // Nothing lies over it, and no game is about to.
    bool isOnTop() const;
    bool takesTaps() const;
    SideButtons& sideButtons() const { return *sideButtons_; }
    // A pack that a tap has asked for did not come. A child who has gone on to something else is not disturbed.
    void tellOfFailure() const;

    static inline bool IsLogoLoaded = false; // the logo has been on show in this run

protected:
    void created() override;
    void activated() override;
    void started() override;

private:
    struct Group;
    static const Group& group(ModeName name);

    void makeButtons();
    void updateBadges();
    void celebrate();
    void fitScreen();
    void onScreenChanged(bool isStatus, const std::string& screenName);
    void adjustmainmenualpha(bool isCovered);

    // ---- coming and going of what is shown
    Routine showLogo();
    void swingLogoDown();
    Routine showGroups(float wait);
    Routine popInOneByOne(std::vector<Ref<Node>> buttons, float wait, float step);
    void showRows();
    void clearHome(const Node& pressed);
    void clearRows();
    Routine attractAttention();
    void showHome(bool atHome);

    // ---- rows
    void ReOrederButtonPositions();
    void fillEmptyGroup();
    void showOtherGames(float after);

    // ---- starting a game
    bool isThere(const ModeButton& mode) const;
    void fetch(const ModeButton& mode);
    void clearBadge(const ModeButton& mode);
    void begin(const ModeButton& mode);
    Routine open(const ModeButton* mode);
    void showDownloads();

    Child<Node> MainMenuParent{this, "MainMenuParent"}, WindLeaf{this, "MainMenuParent/WindLeaf"};
    Child<Node> _light2{this, "MainMenuParent/Light2"};
    Child<Machine> _easterBunny{this, "MainMenuParent/EasterBunny"};
    Child<SoundSource> _easterEggSound{this, "MainMenuParent/EasterBunny"};
    Child<Node> SafeArea{this, "SafeArea"}, Logo{this, "SafeArea/Logo"};
    Child<Machine> logoBoard_{this, "SafeArea/Logo/board-main"};
    Child<HubLife> figures_{this, "SafeArea/Life"};
    Child<HubVoice> voice_{this, "SafeArea/Life"};
    Child<Node> _newUIButtonPanel{this, "SafeArea/NewUIButtonPanel"};
    Child<Button> _additionButton{this, "SafeArea/NewUIButtonPanel/AdditionBtn"};
    Child<Button> _subtractionButton{this, "SafeArea/NewUIButtonPanel/SubstractionBtn"};
    Child<Button> _funModeButton{this, "SafeArea/NewUIButtonPanel/Fun Games"};
    Child<Button> _homeButton{this, "SafeArea/btn_Home"};
    Child<Node> _additionBanner{this, "SafeArea/AdditionBanner"},
        _subStarctionBanner{this, "SafeArea/SubtractionBanner"};
    Child<Node> _funGamesBanner{this, "SafeArea/FunGamesBanner"};
    Child<Node> ModesButton{this, "SafeArea/ModesButton"};
    Child<Node> _row1TransForm{this, "SafeArea/ModesButton/Row_1"}, _row2TransForm{this, "SafeArea/ModesButton/Row_2"};
    Child<Node> _row3Transform{this, "SafeArea/ModesButton/Row_3"};
    Child<SideButtons> sideButtons_{this, "SafeArea/SideButtons"};
    Child<Node> profile_{this, "SafeArea/Profile"};

    std::vector<Ref<Node>> lstAllButtons;  // in the order of the catalogue
    const ModeButton* chosen_ = nullptr;   // the game that a choice popup asks for
    std::optional<float> otherGamesAfter_; // the open group has to follow new settings, when the hub is on top
    bool isLeaving_ = false;               // from the tap on a game until its screen or its popup is there
};

} // namespace abacoro::hub
