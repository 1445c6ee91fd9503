// Three cards that take the place of the hub before a game: the level of a practice board, or how large the numbers
// get. The choice is left where the game reads it, and the hub opens the game.
#include <array>

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleManager.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "hub/MainMenu.h"
#include "hub/Motion.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {

struct Card {
    const char *button, *value;
    int from = 0, to = 0; // the numbers that it shows in place of a word
};
struct Choice {
    std::string GameUIController::*result;
    std::array<Card, 3> cards;
    bool tellsOperation; // by one of two titles
};
constexpr Choice Levels{&GameUIController::PracticeGameModeName,
                        {{{"btnBeginner", "Beginner"}, {"btnIntermediate", "Intermediate"}, {"btnAdvance", "Advance"}}},
                        true};
constexpr Choice Ranges{&GameUIController::GameModeType,
                        {{{"btnEasy", "Easy", 1, 20}, {"btnMedium", "Medium", 21, 50}, {"btnHard", "Hard", 51, 100}}},
                        false};

constexpr float ChoiceBlock = 1.5f;
constexpr float ArabicTitles = 15, ArabicLabels = 6; // so much larger
constexpr float FirstCard = 0.12f, CardStep = 0.14f;

std::string digits(int number) {
    const std::string plain = std::to_string(number);
    if (!ConstantData::isGameplayLocalize) return plain;
    return ArabicLanguageController::NumberConvertToArabic(plain,
                                                           LocaleManager::Instance().currentLocale->languageLocale);
}

template <const Choice& choice> class ChoicePopup : public Component {
protected:
    void created() override {
        if (choice.tellsOperation) {
            const bool adds = GameUIController::Instance().isPracticeAddition;
            HearderObj->need(adds ? "Add_Title_Text" : "Sub_Title_Text").setActive(true);
        }
        for (const Card& card : choice.cards) {
            Node& button = ButtonObj->need(card.button);
            button.need<Button>().clicked.subscribe(*this, [this, &card] { choose(card); });
            if (card.to > 0) LocalizeDifficultiesRange(card.from, card.to, button.need<Text>("txtRange"));
        }
        close_->clicked.subscribe(*this, [this] { OnCloseClick(); });
        if (LocaleManager::speaks({"AR"})) SetFontSize();
    }

    void activated() override {
        if (MainMenu* hub = MainMenu::existing()) hub->adjustmainmenualpha(0, false);
        start(comeIn());
    }
    void deactivated() override {
        if (MainMenu* hub = MainMenu::existing()) hub->adjustmainmenualpha(1, true);
    }

private:
    static void LocalizeDifficultiesRange(int a, int b, Text& combinedText) {
        combinedText.setText(digits(a) + " - " + digits(b), std::to_string(a) + " - " + std::to_string(b));
    }

    void SetFontSize() {
        for (Text* title : HearderObj->allInChildren<Text>())
            ArabicLanguageController::ChangeFontSize(*title, ArabicTitles);
        for (const Card& card : choice.cards)
            if (Node* label = ButtonObj->need(card.button).find("txt"))
                ArabicLanguageController::ChangeFontSize(label->need<Text>(), ArabicLabels);
    }

    Routine comeIn() {
        dropIn(*HearderObj);
        start(effect("SlideSound"));
        popIn(*tovik_);
        popIn(close_->node());
        for (int i = 0; i < ButtonObj->childCount(); ++i) popIn(ButtonObj->child(i), FirstCard + CardStep * float(i));
        co_await seconds(FirstCard);
        for (int i = 0; i < ButtonObj->childCount(); ++i) {
            start(effect("ObjectPopSound"));
            co_await seconds(CardStep);
        }
    }

    // Not while it slides away: the back action would then be the hub's.
    bool takesTap() const { return InputController::canInput() && StackManager::isOnTop(node()); }

    void choose(const Card& card) {
        if (!takesTap()) return;
        GameUIController::Instance().*choice.result = card.value;
        InputController::DisableInputForDelay(ChoiceBlock);
        StackManager::Instance().OnBackButtonPressed(true);
        if (MainMenu* hub = MainMenu::existing()) hub->startChosen();
    }

    void OnCloseClick() {
        if (!takesTap()) return;
        StackManager::Instance().OnBackButtonPressed(false);
        AudioManager::Instance().PlayButtonClickSound();
    }

    Child<Node> HearderObj{this, "WindowContent/HearderObj"}, ButtonObj{this, "WindowContent/ButtonObj"};
    Child<Node> tovik_{this, "WindowContent/Tovik"};
    Child<Button> close_{this, "WindowContent/SafeArea/btnClose"};
};

const ComponentType<ChoicePopup<Levels>> levelType{"PracticeModePopup"};
const ComponentType<ChoicePopup<Ranges>> rangeType{"SelectRangeModePopup"};

} // namespace
} // namespace abacoro::hub
