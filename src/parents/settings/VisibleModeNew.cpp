// Lets a grown-up choose which games the home screen shows to the child who plays. Every choice is stored at once, and
// the last game of a group cannot be hidden.
#include <algorithm>
#include <vector>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocalizationExtention.h"
#include "content/packs/GameAssetManager.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/ModeCatalogue.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "data/ConstantData.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Picture.h"

namespace abacoro::parents {
namespace {

constexpr float MessageSeconds = 2.5f, PopSeconds = 0.2f, PopStep = 0.025f;
constexpr int InOneRow = 5;
constexpr float WidestCard = 260, HiddenOpacity = 0.55f;

struct Group {
    ModeName name;
    const char *tab, *cards, *tile;
};
constexpr Group Groups[] = {{ModeName::AdditionModes, "Addition", "AdditionGames", "Texture/Hub/mode_red"},
                            {ModeName::SubstractionModes, "Subtraction", "SubtractionGames", "Texture/Hub/mode_blue"},
                            {ModeName::FunMode, "Fun", "FunGames", "Texture/Hub/mode_violet"}};

// Only what can be played is listed, and only that counts as the game that is left.
std::vector<const ModeButton*> gamesOf(const Group& group) {
    std::vector<const ModeButton*> games;
    for (const ModeButton& game : modeButtons()) {
        const bool waitsForPack =
            game.needsPackToBeListed && !GameAssetManager::GetContentPackForName(std::string(game.pack));
        if (game.group == group.name && !game.keepsHidden && !waitsForPack) games.push_back(&game);
    }
    return games;
}

bool isShown(const ModeButton* game) { return isOffered(*game); }

void showChoice(Node& card, const ModeButton& game) {
    const bool shown = isShown(&game);
    card.need("Button/Enable").setActive(shown);
    card.need("Tile").setOpacity(shown ? 1 : HiddenOpacity);
    for (Picture* picture : card.need("Tile").allInChildren<Picture>()) picture->setGrey(!shown);
}

void popIn(Node& node, float delay = 0) {
    stopTweens(node);
    growIn(node, PopSeconds).delay(delay);
}

class VisibleModeNew : public Component {
protected:
    void created() override {
        tabs_->need<Arrangement>().reversed = ArabicLanguageController::IsArabicLanguage;
        for (const Group& group : Groups) fill(group);
        closeAtTap(*close_);
        show(Groups[0]);
    }

    void deactivated() override { HomeCues::OnGamesChosen.raise(); }

private:
    void fill(const Group& group) {
        const std::vector<const ModeButton*> games = gamesOf(group);
        Button& tab = tabs_->need<Button>(group.tab);
        tab.node().setActive(!games.empty());
        tab.clicked.subscribe(*this, [this, &group] { OnButtonClick(group); });

        Arrangement& cards = games_->need<Arrangement>(group.cards);
        const int count = int(games.size());
        cards.columns = std::max(1, count <= InOneRow ? count : (count + 1) / 2);
        cards.reversed = ArabicLanguageController::IsArabicLanguage;
        const float width = std::min(WidestCard, cards.node().size().x / float(cards.columns) - cards.gap.x);
        for (const ModeButton* game : games) addCard(group, *game, width);
    }

    void addCard(const Group& group, const ModeButton& game, float width) {
        Node* card = spawn("Templates/Settings/GameCard", games_->need(group.cards));
        if (!card) return;
        const std::string field(game.field);
        card->setName(field);
        card->setSize({width, card->size().y});
        card->need<Picture>("Tile").setImage(group.tile);
        card->need<Picture>("Tile/Picture").setImage("Texture/Hub/Modes/" + field);
        LocalizationExtention::setTextWithID(card->need<Text>("Text"), "txt_Game_" + field);
        card->need<Button>().clicked.subscribe(*this, [this, card, &game] { OnModeButtonClick(*card, game); });
        showChoice(*card, game);
    }

    void show(const Group& chosen) {
        open_ = &chosen;
        for (const Group& group : Groups) {
            tabs_->need(group.tab).need("ButtontoActivate").setActive(&group == open_);
            games_->need(group.cards).setActive(&group == open_);
        }
        const Node& cards = games_->need(chosen.cards);
        for (int i = 0; i < cards.childCount(); ++i) popIn(cards.child(i), PopStep * float(i));
    }

    void OnButtonClick(const Group& group) {
        if (&group == open_) return;
        DeActiveMinTextObject();
        AudioManager::Instance().PlayButtonClickSound();
        show(group);
    }

    void OnModeButtonClick(Node& card, const ModeButton& game) {
        AudioManager::Instance().PlayButtonClickSound();
        if (isShown(&game) && std::ranges::count_if(gamesOf(*open_), isShown) == 1) return refuse(card);
        DeActiveMinTextObject();
        offer(game, !isShown(&game));
        showChoice(card, game);
        punchScale(card.need("Button"), {0.15f, 0.15f}, 0.25f, 4);
    }

    void refuse(Node& card) {
        if (MiniMumModesText->isSwitchedOn()) return;
        punchTurn(card, 4, 0.4f);
        popIn(*MiniMumModesText);
        call("DeActiveMinTextObject", MessageSeconds, [this] { DeActiveMinTextObject(); });
    }

    void DeActiveMinTextObject() {
        cancelCalls("DeActiveMinTextObject");
        MiniMumModesText->setActive(false);
    }

    Child<Node> tabs_{this, "WindowContent/Tabs"}, games_{this, "WindowContent/Games"};
    Child<Node> MiniMumModesText{this, "WindowContent/MiniMumModesText"};
    Child<Button> close_{this, "WindowContent/btn_Close"};
    const Group* open_ = nullptr;
};

const ComponentType<VisibleModeNew> type{"VisibleModeNew"};

} // namespace
} // namespace abacoro::parents
