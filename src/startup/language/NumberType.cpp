// Which digits do the games write: Western ones, or those of the language? The first time it comes by itself, and
// shows the home screen's button that leads here.
#include <algorithm>

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocaleTexts.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "data/ConstantData.h"
#include "data/Keys.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Layout.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {

constexpr Vec2 LightMargin{24, 20};
constexpr float ArrowGap = 46, BoardMargin = 36, TickSeconds = 0.3f;

class NumberType : public Component {
protected:
    void created() override {
        if (Storage::getInt(keys::DigitsOffered) == 0) homeButton_ = HomeCues::button("Number_change");
        Storage::set(keys::DigitsOffered, 1);
        mask_->setActive(bool(homeButton_));
        arrow_->setActive(bool(homeButton_));
        background_->node().setOpacity(homeButton_ ? 0 : background_->node().opacity());
        background_->interactable = !homeButton_;
        if (!homeButton_) node().add<CoversHome>();
        // The keyboard passes the background by.
        western_->right = close_->down = close_->left = own_->node();
        own_->left = western_->node();
        western_->up = own_->up = own_->right = close_->node();

        LoadDigits();
        CheckForNumType();
        western_->clicked.subscribe(*this, [this] { choose(false); });
        own_->clicked.subscribe(*this, [this] { choose(true); });
        for (Button* button : {close_.get(), background_.get()})
            button->clicked.subscribe(*this, [this] { onCloseBtn(); });
    }

    // The light follows the button through its entrance and any change of the screen; the board keeps out of its way.
    void frame() override {
        if (!homeButton_) return;
        const Rect button = homeButton_->canvasRect();
        const Vec2 inward{button.middle().x < 0 ? 1.f : -1.f, button.middle().y < 0 ? 1.f : -1.f};
        mask_->setPosition(button.middle());
        mask_->setSize(button.size() + LightMargin);
        arrow_->setPosition(button.middle() + Vec2{0, inward.y * (mask_->size().y / 2 + ArrowGap)});
        arrow_->setScale({1, -inward.y});
        const float board = board_->size().x / 2 + BoardMargin;
        const float free = std::abs(button.middle().x) - mask_->size().x / 2;
        const float aside = std::clamp(board - free, 0.f, std::max(0.f, node().rect().w / 2 - board));
        board_->setAnchored({inward.x * aside, board_->anchored().y});
    }

private:
    void LoadDigits() {
        for (Text* sample : own_->node().allInChildren<Text>()) {
            const std::string plain = sample->plain();
            if (plain == "?")
                questionMarkUpdater::show(*sample);
            else
                sample->setText(ArabicLanguageController::ValueChangeLocaleWise(plain, currentLanguage()), plain);
        }
        for (Arrangement* row : board_->allInChildren<Arrangement>())
            row->reversed = ArabicLanguageController::IsArabicLanguage;
    }

    void CheckForNumType() {
        Button& chosen = ConstantData::isGameplayLocalize ? *own_ : *western_;
        for (Button* button : {own_.get(), western_.get()}) {
            button->node().need("Selected").setActive(button == &chosen);
            scaleTo(button->node().need("Checkbox"), button == &chosen ? 1.f : 0.f, TickSeconds)
                .ease(button == &chosen ? Ease::OutBack : Ease::OutQuad);
        }
        node().need<ExplicitKeyboardNavigation>().LastSelected = chosen.node();
    }

    void choose(bool ownDigits) {
        AudioManager::Instance().PlayButtonClickSound();
        useOwnDigits(ownDigits);
        CheckForNumType();
    }

    void onCloseBtn() {
        if (!InputController::canInput()) return;
        AudioManager::Instance().PlayButtonClickSound();
        closeLanguageScreen(node());
    }

    Child<Button> background_{this, "blackBg"};
    Child<Node> mask_{this, "maskContainer"};
    Child<Node> arrow_{this, "directionArrow"};
    Child<Node> board_{this, "WindowContent"};
    Child<Button> western_{this, "WindowContent/EnSelect"};
    Child<Button> own_{this, "WindowContent/ARSelect"};
    Child<Button> close_{this, "WindowContent/btnClose"};
    Ref<Node> homeButton_; // only when it comes as the help
};

const ComponentType<NumberType> type{"NumberType"};

} // namespace
} // namespace abacoro::startup
