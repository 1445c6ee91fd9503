// Quick facts about the app, at the end of the settings: a strip of cards that moves on by itself and follows swipes.
// From the last card it rewinds to the first, also at a swipe.
#include <cmath>

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/sharing/NativeShareController.h"
#include "data/GameDataManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"

namespace abacoro::parents {
namespace {

constexpr float CardsApart = 727;
constexpr float FirstMoveAfter = 3, MovesEvery = 5, Moves = 0.7f, Rewinds = 0.5f, Rests = 0.8f;
constexpr float SwipeBlocks = 1, ShareBlocks = 0.7f;

class QuickFactsScrollManager : public Component {
public:
    // A drag up or down belongs to the list around the cards.
    void onBeginDrag(const Pointer& pointer) override {
        const Vec2 way = pointer.position - pointer.pressed;
        list_ = std::abs(way.y) > std::abs(way.x) ? node().getInParents<ScrollView>() : nullptr;
        hasSwiped_ = false;
        if (list_) list_->onBeginDrag(pointer);
    }
    void onDrag(const Pointer& pointer) override {
        if (list_) return list_->onDrag(pointer);
        if (hasSwiped_ || !InputController::canInput() || isCallPending("rest")) return;
        const bool isBack = (pointer.position.x - pointer.pressed.x) * ArabicLanguageController::direction() > 0;
        const int card = circleEnableCount + (isBack ? -1 : 1);
        if (card < 0 || card >= cards()) return;
        hasSwiped_ = true;
        InputController::DisableInputForDelay(SwipeBlocks);
        isLast() ? rewind() : StartAnimation(card, Moves);
    }
    void onEndDrag(const Pointer& pointer) override {
        if (list_) list_->onEndDrag(pointer);
    }

protected:
    void created() override {
        onTap(*share_, {.blocks = ShareBlocks, .click = grownUpClick},
              [] { NativeShareController::Instance().onNativeShare(); });
    }
    void activated() override {
        share_->node().setActive(GameDataManager::Instance().IsNativeShareEnable());
        animComp();
    }
    void started() override { moveOnIn(FirstMoveAfter); }
    // The language can change while the settings are shown.
    void frame() override {
        row_->reversed = strip_->reversed = circlePanel->reversed = ArabicLanguageController::IsArabicLanguage;
        const float fromMiddle = float(cards() - 1) / 2 - shown_;
        strip_->node().setAnchored({fromMiddle * CardsApart * ArabicLanguageController::direction(), 0});
    }

private:
    int cards() const { return strip_->node().childCount(); }
    bool isLast() const { return circleEnableCount + 1 == cards(); }
    void rewind() { StartAnimation(0, Rewinds); }

    void moveOnIn(float time) {
        cancelCalls("moveOn");
        call("moveOn", time, [this] { isLast() ? rewind() : StartAnimation(circleEnableCount + 1, Moves); });
    }

    void StartAnimation(int card, float time) {
        circleEnableCount = card;
        valueTo(node(), shown_, float(card), time, [this](float now) { shown_ = now; }).ease(Ease::Linear);
        call("animComp", Moves, [this] { animComp(); });
        call("rest", Rests, [] {});
        moveOnIn(MovesEvery);
    }

    void animComp() {
        for (int card = 0; card < cards(); ++card)
            circlePanel->node().child(card).need("On").setActive(card == circleEnableCount);
    }

    Child<Arrangement> row_{this, ""}, strip_{this, "Window/Strip"}, circlePanel{this, "Window/Dots"};
    Child<Button> share_{this, "ShareFacts"};
    Ref<ScrollView> list_;
    int circleEnableCount = 0; // the current card
    float shown_ = 0;          // the same, while the strip is on its way
    bool hasSwiped_ = false;   // one drag gives one move
};

const ComponentType<QuickFactsScrollManager> type{"QuickFactsScrollManager"};

} // namespace
} // namespace abacoro::parents
