#include "modes/racefishshop/shopping/CardSwappingControl.h"

#include <array>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleTexts.h"
#include "core/game/ParticleSpawner.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "data/ConstantData.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::shopping {
namespace {

// Only the card takes drags: a finger that slips on a key still presses it.
class BankCard : public Component {
public:
    void onBeginDrag(const Pointer& pointer) override { reader().OnBeginDrag(pointer); }
    void onDrag(const Pointer& pointer) override { reader().OnDrag(pointer); }
    void onEndDrag(const Pointer& pointer) override { reader().OnEndDrag(pointer); }

private:
    CardSwappingControl& reader() const { return node().parent()->need<CardSwappingControl>(); }
};

const ComponentType<BankCard> cardType{"BankCard"};
const ComponentType<CardSwappingControl> type{"CardSwappingControl"};

constexpr const char* HasDraggedKey = "IsCardSwapHelpAvailable";
constexpr std::array KeyClicks{"ShopKey_1", "ShopKey_2", "ShopKey_3"};

constexpr Vec2 CardFrom{380, -266}, CardOver{400, 60}, CardRests{432, -190}, SlotTop{290, 170}, SlotBottom{290, -200};
constexpr float Below = -860;

// All in seconds.
constexpr float Rises = 0.4f, HelpAfter = 2, HelpAgainAfter = 1.5f, Swipe = 0.1f, Returns = 0.23f, KeyBlock = 0.5f;
constexpr float VerdictAfter = 0.2f, WipedAfter = 0.3f, LeavesAfter = 0.9f;

} // namespace

void CardSwappingControl::started() {
    sums_.GetCurrentQuestion(ConstantData::NumberGenerationRange);
    for (int place = 0; place < digits_->childCount(); ++place) {
        Node& key = digits_->child(place);
        const int digit = (place + 1) % 10;
        key.setName("Key_" + std::to_string(digit));
        ArabicLanguageController::showNumber(key.need<Text>("Digit"), digit);
        key.need<Button>().clicked.subscribe(*this, [this, &key, digit] { OnNumberBtnClick(key, digit); });
    }
    clear_->clicked.subscribe(*this, [this] { OnClearButtonClick(); });
    start(enter());
}

Routine CardSwappingControl::enter() {
    node().setAnchored({0, Below});
    moveYTo(node(), 0, Rises).ease(Ease::OutBack);
    card_->setAnchored(CardFrom);
    speech_.effect("_cardEntry");
    co_await moveTo(*card_, CardOver, 0.25f);
    co_await moveTo(*card_, CardRests, 0.15f);
    speech_.effect("_moneyMachineEntry");
    step_ = Step::Swiping;
    isNew_ = Storage::getInt(HasDraggedKey) == 0;
    helpAfter(isNew_ ? HelpAfter : ConstantData::HintDelay);
}

void CardSwappingControl::helpAfter(float delay) {
    const auto help = [this] { hand_.lead(*card_, *slot_); };
    hints_.after(delay, help, isNew_);
}

// ---- the card

void CardSwappingControl::OnBeginDrag(const Pointer& pointer) {
    if (step_ != Step::Swiping || offset) return;
    Storage::set(HasDraggedKey, 1);
    wasHelped_ = hand_.isShown();
    hints_.stop();
    hand_.hide();
    stopTweens(*card_);
    trigger(*card_, "CardHold");
    speech_.effect("ObjectPickSound");
    offset = card_->position() - pointer.pressed;
    finger_ = pointer.finger;
}

void CardSwappingControl::OnDrag(const Pointer& pointer) {
    if (!offset || pointer.finger != finger_) return;
    card_->setPosition(pointer.position + *offset);
    if (card_->canvasRect().overlaps(slot_->canvasRect())) start(swipe());
}

void CardSwappingControl::OnEndDrag(const Pointer& pointer) {
    if (!offset || pointer.finger != finger_) return;
    offset.reset();
    moveTo(*card_, CardRests, Returns);
    trigger(*card_, "CardPut");
    helpAfter(wasHelped_ ? HelpAgainAfter : ConstantData::HintDelay);
}

Routine CardSwappingControl::swipe() {
    step_ = Step::InSlot;
    offset.reset();
    speech_.effect("_cardSwap");
    trigger(*card_, "InSlot");
    co_await moveTo(*card_, SlotTop, Swipe);
    co_await moveTo(*card_, SlotBottom, Swipe);
    trigger(*card_, "CardPut");
    SetEquation();
    co_await moveTo(*card_, CardRests, Returns);
    trigger(*card_, "Swapping");
}

// ---- the sum

void CardSwappingControl::SetEquation() {
    const Equation& sum = sums_.currentEquation();
    ArabicLanguageController::showNumber(equation_->need<Text>("First"), sum.first);
    ArabicLanguageController::showNumber(equation_->need<Text>("Operator"), sum.sign);
    ArabicLanguageController::showNumber(equation_->need<Text>("Second"), sum.second);
    showTyped();
    invitation_->setActive(false);
    equation_->setActive(true);
    trigger(*reader_, "Asking");
    ParticleSpawner::Instance().Spawn("Shopping/changeQue", *reader_, equation_->local());
    fadeTo(*keys_, 1, Returns);
    step_ = Step::Typing;
    awaitKey();
}

// Whoever was being helped is shown the next key, too.
void CardSwappingControl::awaitKey() {
    const bool wasHelped = hand_.isShown();
    hand_.hide();
    const auto help = [this] { pointAtKey(); };
    wasHelped ? hints_.after(HelpAgainAfter, help) : hints_.afterMistakes(help);
}

// The next digit of the result, or the key that takes a wrong one away.
void CardSwappingControl::pointAtKey() {
    const std::string right = std::to_string(sums_.RightAnswer());
    const bool fits = right.starts_with(userAnswer);
    hand_.tap(fits ? digits_->need("Key_" + right.substr(userAnswer.size(), 1)) : clear_->node(),
              HelpingHand::BelowDigit, HelpingHand::FromTheCorner);
}

void CardSwappingControl::showTyped() {
    if (userAnswer.empty())
        questionMarkUpdater::show(*typed_);
    else
        ArabicLanguageController::showNumber(*typed_, userAnswer);
}

void CardSwappingControl::OnNumberBtnClick(Node& key, int digit) {
    if (step_ != Step::Typing || !bouncesAtTap(key, KeyBlock, [] {})) return;
    speech_.effect(KeyClicks[clicks_++ % KeyClicks.size()]);
    userAnswer += std::to_string(digit);
    showTyped();
    awaitKey();
    const std::string right = std::to_string(sums_.RightAnswer());
    if (userAnswer == right)
        start(PlayRightAnimation());
    else if (userAnswer.size() == right.size())
        start(PlayWrongAnimation());
}

void CardSwappingControl::OnClearButtonClick() {
    if (step_ == Step::Paid || !bouncesAtTap(clear_->node(), KeyBlock, usualClick)) return;
    if (!userAnswer.empty()) userAnswer.pop_back();
    showTyped();
    if (step_ == Step::Typing) awaitKey();
}

Routine CardSwappingControl::PlayRightAnimation() {
    step_ = Step::Paid;
    hints_.stop();
    speech_.effect("RightAnswer");
    paid.raise();
    co_await seconds(VerdictAfter);
    trigger(*card_, "AnswerRight");
    trigger(*reader_, "AnswerRight");
    speech_.effect("ConfettiBlast");
    ParticleSpawner::Instance().Spawn("Shopping/Button_Tap", typed_->node());
    co_await seconds(LeavesAfter);
    co_await moveYTo(node(), Below, Rises).ease(Ease::InBack);
    node().setActive(false);
}

Routine CardSwappingControl::PlayWrongAnimation() {
    userAnswer.clear();
    hints_.mistake();
    speech_.effect("WrongAnswer");
    co_await seconds(VerdictAfter);
    trigger(*card_, "AnswerWrong");
    trigger(*reader_, "AnswerWrong");
    co_await seconds(WipedAfter);
    showTyped();
}

} // namespace abacoro::racefishshop::shopping
