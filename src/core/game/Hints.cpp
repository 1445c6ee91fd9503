#include "core/game/Hints.h"

#include <algorithm>

#include "data/ConstantData.h"

namespace abacoro {
namespace {
constexpr std::string_view Name = "Hint"; // of the call and of the routine
constexpr int PatientFor = 3;             // mistakes
} // namespace

void Hints::await(float delay, float every, std::function<void()> hint, bool toNewcomer) {
    hint_ = std::move(hint);
    every_ = every;
    toNewcomer_ = toNewcomer;
    await(delay);
}

void Hints::run(Routine hint) { owner_.start(Name, std::move(hint)); }

void Hints::stop() {
    cancel();
    owner_.stop(Name);
}

// A child who picks up the next piece before the hint has come gets it after the next mistake.
void Hints::mistake(bool wasHelped, float after) {
    if (++mistakes_ >= PatientFor || wasHelped) await(after);
}

void Hints::beginBoard() {
    stop();
    mistakes_ = 0;
}

bool Hints::areDueAfter(int mistakes) { return mistakes >= PatientFor && ConstantData::isShowModeHint; }

void Hints::comeBy(double due) {
    if (due < due_) await(std::max(AfterNo, float(due - world().clock.game)));
}

void Hints::cancel() {
    owner_.cancelCalls(Name);
    due_ = Never;
}

void Hints::await(float delay) {
    cancel();
    if (!(ConstantData::isShowModeHint || toNewcomer_) || !hint_) return;
    due_ = world().clock.game + double(delay);
    if (every_ > 0)
        owner_.callEvery(Name, delay, every_, [this] { show(); });
    else
        owner_.call(Name, delay, [this] { show(); });
}

void Hints::show() {
    due_ = every_ > 0 ? world().clock.game + double(every_) : Never;
    if (mistakes_ >= PatientFor) mistakes_ = 0;
    owner_.stop(Name);
    const std::function<void()> hint = hint_; // it may name the next one
    hint();
}

} // namespace abacoro
