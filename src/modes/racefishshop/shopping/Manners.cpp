#include "modes/racefishshop/shopping/Manners.h"

#include <array>

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "base/Lists.h"
#include "content/sound/MotivationSoundsManager.h"

namespace abacoro::racefishshop::shopping {
namespace {

using Clips = std::initializer_list<std::string_view>;

constexpr int IdlesAtTheMachine = 5, IdlesAtTheCounter = 3, LooksBeforeAThought = 2, SideIdles = 3;
constexpr std::array Pastimes{"Showing_Alphabets", "Front_Hi", "Idle_New", "Wow"};
constexpr std::array Encouragements{"I believe in you", "You Can Do It"};

const struct {
    const char *clip, *line;
} Exclamations[] = {
    {"Front_Hi", "lion_say_Hi"},
    {"Smiling", "Tovik_laugh"},
    {"Eat_Yummy", "Delicious_Lick"},
    {"Happy_Jumping", "Tovik_Happy_2"},
    {"Wow", "Wowww"},
    {"Saying_No", "Saying_No"},
    {"Saying_No_1", "Saying_No"},
    {"Saying_No_2", "Saying_No_2"},
};

constexpr std::string_view Walk = "Shoping_math/Tk_Walk_Left_Cart", Halt = "Shoping_math/Tk_Walk_Left_Cart_R",
                           SideIdle = "Shoping_math/Tk_N_Side_Idle", SideLook = "Shoping_math/Tk_N_Side_Idle_EB",
                           SideNod = "Shoping_math/Tk_N_Side_Node", Thinks = "Shoping_math/Tk_N_Look_Cake_Think",
                           Wonders = "Shopping_math/Mx_N_Wondering";

bool isOneOf(std::string_view clip, Clips clips) { return has(clips, clip); }

} // namespace

// ---- at the vending machine

void Shopper::attend(Figure& tovik) {
    tovik_ = tovik;
    tovik.clipStarted.subscribe(owner_, [this](const std::string& clip) {
        if (tovik_) soundWith(clip);
    });
    tovik.clipCompleted.subscribe(owner_, [this](const std::string& clip) {
        if (tovik_) goOnAfter(clip);
    });
}

void Shopper::likeTheAnswer() { act(anyForShow({"Clapping", "Smiling", "Eat_Yummy"})); }
void Shopper::likeTheItem() { act(anyForShow({"Happy_Jumping", "Tk_Good_Luck"})); }

void Shopper::sayNo() {
    act(lstTovikWrongAnim[refusals_++ % lstTovikWrongAnim.size()]);
    if (refusals_ % lstTovikWrongAnim.size() == 0) ExtentionMenthods::Shuffle(lstTovikWrongAnim, world().decoration);
}

void Shopper::act(std::string_view clip) {
    IdelCount_Tk = 0;
    if (tovik_) tovik_->play(clip);
}

void Shopper::soundWith(const std::string& clip) {
    if (clip == "Clapping") speech_.effect("ClapSound");
    if (clip == "Tk_Good_Luck") MotivationSoundsManager::Instance().PlayCorrectMotivationSound();
    if (isOneOf(clip, {"Showing_Alphabets", "Idle_New"}))
        speech_.praise(Encouragements[encouragements_++ % Encouragements.size()]);
    for (const auto& row : Exclamations)
        if (clip == row.clip) owner_.start(exclaim(clip, row.line));
}

// The number that is being spoken comes first.
Routine Shopper::exclaim(std::string clip, std::string line) {
    while (Speech::isSpeaking()) co_await nextFrame();
    if (tovik_ && tovik_->current() == clip) speech_.say(sounds().find(line));
}

void Shopper::goOnAfter(const std::string& clip) {
    if (clip == Walk) return;
    IdelCount_Tk = clip == Halt ? -1 : IdelCount_Tk + 1;
    if (IdelCount_Tk <= IdlesAtTheMachine)
        tovik_->play("Idle");
    else if (IdelCount_Tk == IdlesAtTheMachine + 1)
        tovik_->play("Idle_EB");
    else
        act(Pastimes[pastimes_++ % Pastimes.size()]);
}

// ---- at the counter

void CounterFigures::attend(Component& owner, Figure& tovik, Figure& mirel) {
    tovik_ = tovik;
    mirel_ = mirel;
    tovik.clipCompleted.subscribe(owner, [this](const std::string& clip) { tovikAfter(clip); });
    mirel.clipCompleted.subscribe(owner, [this](const std::string& clip) { mirelAfter(clip); });
}

void CounterFigures::watchItem() {
    if (isOneOf(tovik_->current(), {"Idle", "Idle_EB", "Idle_New", Thinks}))
        tovik_->play(anyForShow({"Shoping_math/Tk_N_Look_Cake_Wow", "Shoping_math/Tk_N_Reaction_Yes"}));
    if (isOneOf(mirel_->current(), {"Idle", "Idle_EB"})) mirel_->play("Shopping_math/Mx_N_Following_Cake_Passing");
}

void CounterFigures::nodAtMoney() {
    if (isOneOf(tovik_->current(), {SideIdle, SideLook})) tovik_->play(SideNod);
    if (isOneOf(mirel_->current(), {"Idle", "Idle_EB"})) mirel_->play("Shopping_math/Mx_N_Front_Node");
}

bool CounterFigures::refuseMoney() {
    if (!isOneOf(mirel_->current(), {"Idle", "Idle_EB"})) return false;
    mirel_->play("R_Saying_No");
    return true;
}

void CounterFigures::countNotes() {
    mirel_->play(anyForShow({"Shopping_math/Mx_N_Look_Money_Screen_Node", "Shopping_math/Mx_N_Look_Money_Screen"}));
}

std::string_view CounterFigures::Standing::after(std::string_view clip, std::string_view thought) {
    if (clip == "Idle_EB" && looks == LooksBeforeAThought) {
        *this = {};
        return thought;
    }
    if (clip == "Idle" && idles >= IdlesAtTheCounter) {
        *this = {.looks = looks + 1};
        return "Idle_EB";
    }
    ++idles;
    return "Idle";
}

void CounterFigures::tovikAfter(const std::string& clip) {
    if (isOneOf(clip, {"Idle", "Idle_EB", "Idle_New", Thinks})) {
        tovik_->play(tovikStands_.after(clip, anyForShow({"Idle_New", Thinks})));
    } else if (isOneOf(clip, {Halt, "Shoping_math/Tk_N_Hello_Please_put_your_items", "Shoping_math/Tk_N_Look_Cake_Wow",
                              "Shoping_math/Tk_N_Reaction_Yes"})) {
        tovikStands_.idles = 0;
        tovik_->play("Idle");
    } else if (isOneOf(clip, {"Shoping_math/Tk_Walk_Left_Cart_P", "Shoping_math/Tk_N_Side_Cart_Walk_P"})) {
        tovik_->play(Walk, true);
    } else if (clip == SideIdle) {
        if (++sideIdles_ % SideIdles == 0) tovik_->play(SideLook);
    } else if (isOneOf(clip, {SideLook, SideNod, "Shoping_math/Tk_Walk_Left_Cart_R_Side",
                              "Shoping_math/Tk_N_Side_Please_pay_the_money"})) {
        tovik_->play(SideIdle, true);
    }
}

void CounterFigures::mirelAfter(const std::string& clip) {
    if (isOneOf(clip, {"Idle", "Idle_EB", Wonders})) return mirel_->play(mirelStands_.after(clip, Wonders));
    const bool hasSpoken = isOneOf(clip, {"Shopping_math/Mx_N_Hello_Please_put_your_items_on_the_counter",
                                          "Shopping_math/Mx_N_How would you", "Shopping_math/Mx_N_Please_pay_the_money",
                                          "Shopping_math/Mx_N_Thankyou"});
    mirelStands_.idles = 0;
    if (!isOneOf(clip, {"Shopping_math/Mx_N_Look_Right", "Shopping_math/Mx_N_Following_Cake_Passing", "R_Saying_No"}))
        mirelStands_.looks = 0;
    mirel_->play(hasSpoken ? "Idle_EB" : "Idle");
}

} // namespace abacoro::racefishshop::shopping
