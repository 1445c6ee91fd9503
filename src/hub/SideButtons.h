// The buttons around the games: album and house for the child at the top, everything for grown-ups in a tray at the
// lower edge. A button is shown while it leads somewhere and the child's settings allow it.
#pragma once

#include <span>
#include <string_view>

#include "base/Stage.h"
#include "stage/scene/Component.h"
#include "stage/text/Text.h"

namespace abacoro::hub {

class SideButtons : public Component {
public:
    // Looks at settings, language, packs and stored keys anew.
    void refresh();
    // A hand points at the gear until the hub is hidden.
    void showHandAnim() { SettingScreenHandClick->setActive(true); }
    // The dimmer that leaves only the digits' button in the light. Once it is put away, that help counts as seen.
    bool isDimmed() const { return BlackBG->isShown(); }
    void BalgBGOff();

protected:
    void created() override;
    void activated() override;
    void started() override;

private:
    struct Entry {
        std::string_view place; // its first child is the button
        bool (*isOffered)();
        void (SideButtons::*onPressed)(Node&);
    };
    static std::span<const Entry> entries();

    void OnSettingsButtonPressed(Node& button);
    void onWhyFreeButtonPressed(Node& button);
    void OnWorksheetButtonClick(Node& button);
    void onYoutubePressed(Node& button);
    void OnShowcaseButtonPressed(Node& button);
    void OnSelectLanguageOpen(Node& button);
    void OnNumTypeBtn(Node& button);
    void onTovikFriendsBtnPressed(Node& button);
    void onWifiButtonPressed(Node& button);

    void OnTovikRoombuttonPressed(Node& button);
    void enterRoom();
    void fetchRoom();
    void onRoomFetched(bool isThere);
    void showRoomState();

    Child<Node> ForChildren{this, "ForChildren"}, ForGrownUps{this, "ForGrownUps"};
    Child<Node> SettingScreenHandClick{this, "ForGrownUps/settingBtn/SettingScreenHandClick"};
    Child<Text> WhyItsFreeBtnText{this, "ForGrownUps/WhyItsFreeBtn/btn_WhyIt'sFreeBtn/Text"};
    Child<Node> whyFreeBadge_{this, "ForGrownUps/WhyItsFreeBtn/btn_WhyIt'sFreeBtn/badge_animation"};
    Child<Node> BlackBG{this, "ForGrownUps/NumberTypeSelect/BlackBG"};
    Child<Text> digits_{this, "ForGrownUps/NumberTypeSelect/Number_change/Digits"};
    Child<Node> showcaseBadge_{this, "ForChildren/ShowCaseBtn/btn-showcase/badge_animation"};
    Child<Node> room_{this, "ForChildren/TovikRoomBtn/btn_Room"};

    bool isTovikRoomButtonClick = false; // the house is on its way because the child has asked for it
};

} // namespace abacoro::hub
