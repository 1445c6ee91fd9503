// A plainer gift for a game's screen: one box, opened by a tap or by itself. It is not among the rewards that come.
#include "base/Chance.h"
#include "base/InputController.h"
#include "base/Lists.h"
#include "content/sound/BgmusicChange.h"
#include "core/game/GamePlayCloseHandling.h"
#include "core/game/HelpingHand.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/animals/RabbitRunning.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "rewards/gift/Toys.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {
namespace {

constexpr int LastToy = 25;
// Seconds.
constexpr float OpensItselfAfter = 5, TitleAfter = 3, TitleComes = 0.7f, TitleGoes = 0.4f, TovikAfter = 0.5f;
constexpr float TovikTurns = 0.2f, ToyAfter = 0.7f, CheersAfter = 0.4f, RaysAfter = 0.1f, NextAfter = 3,
                NextComes = 0.2f;
// Places.
constexpr float TitleShown = -60, TitleAway = 200;
constexpr Vec2 HandAt{20, 110}, BalloonsFrom{0, -400};
constexpr Vec2 ReminderAt[]{{-70, 60}, HandAt, {84, 44}}; // for a child who has opened gifts before

// The tap and the 5 s call both end in open(). isOpen_ lets only the first through: giftBoxClick
// and the end of a pause test it, and open() cancels the call that is still waiting.
class CollectToy : public Component {
protected:
    void created() override { box_->clicked.subscribe(*this, &CollectToy::giftBoxClick); }
    void activated() override {
        world().paused.subscribe(*this, [this](bool isPaused) {
            if (!isPaused && !isOpen_) waitForTap();
        });
    }
    void started() override {
        // Any of the first 25 numbers, without a look at what the child owns.
        toy_ = drawBetween(1, LastToy);
        ToyObj->need<Picture>("Toy").setImage(toyPicture(toy_));
        start(BgmusicChange::Instance().ToyStickerBgMusic());
        waitForTap();
        start("invite", invite());
    }

private:
    void waitForTap() {
        // Cancelled first, so that one call is pending at a time and the 5 s begin anew after a
        // pause.
        cancelCalls("open");
        call("open", OpensItselfAfter, [this] { start(open()); });
    }

    Routine invite() {
        paper_->trigger("GiftEntry");
        // The call set up in started() is already counting, so the hand, at 3 s, has about 2 s
        // before the box opens by itself.
        co_await seconds(TitleAfter);
        moveYTo(*Header, TitleShown, TitleComes).ease(Ease::Linear);
        hand_.tap(box_->node(), Storage::getInt(keys::GiftHandSeen) == 0 ? HandAt : anyForShow(ReminderAt));
        co_await seconds(TovikAfter);
        start(tovik().ShowingAlphabats(TovikTurns));
    }

    void giftBoxClick() {
        if (InputController::canInput() && !isOpen_) start(open());
    }

    Routine open() {
        isOpen_ = true;
        cancelCalls("open");
        // A tap in the first 3 s comes before the title and the hand; without this they would
        // still appear over the open box.
        stop("invite");
        hand_.hide();
        // Stored before the show begins, so leaving early does not lose the toy.
        GameDataManager::AddGiftsIntoXml(std::to_string(toy_));
        RabbitRunning::Instance().RabbitWithSketing();
        speech_.effect("Gift_Tap");
        speech_.effect("Gift_Open");
        paper_->play("GiftShapeBefore", 0.45f); // from just before the lid flies
        moveYTo(*Header, TitleAway, TitleGoes).ease(Ease::Linear);
        ParticleSpawner& effects = ParticleSpawner::Instance();
        effects.Spawn("balloon", node());
        effects.Spawn("balloon-test", node(), BalloonsFrom);
        // From here the clock runs: toy at 0.7 s, cheers at 1.1 s, rays at 1.2 s, Next at 4.2 s.
        co_await seconds(ToyAfter);
        ToyObj->need<Machine>().trigger("GiftCollect");
        speech_.effect("Gift_Toy");
        tovik().GiftCollect();
        co_await seconds(CheersAfter);
        speech_.effect("audienceSound");
        co_await seconds(RaysAfter);
        if (Node* rays = effects.Spawn("Gift/gift_back_rays", *ToyObj)) rays->toBack();
        co_await seconds(NextAfter);
        // Without a frame around the game there is no Next to show, and the toy simply stays.
        if (GamePlayCloseHandling* frame = GamePlayCloseHandling::existing()) frame->showNext(NextComes);
    }

    Child<Button> box_{this, "Lawn/GiftBox"};
    // Within the button, so the paper can move while the place to tap stays.
    Child<Machine> paper_{this, "Lawn/GiftBox/Box"};
    Child<Node> ToyObj{this, "Lawn/Toy_Parent"};
    Child<Node> Header{this, "Header"};
    Speech speech_{*this};
    HelpingHand hand_{*this};
    int toy_ = 1;
    bool isOpen_ = false;
};

const ComponentType<CollectToy> type{"CollectToy"};

} // namespace
} // namespace abacoro::rewards
