#include "core/game/Hints.h"

#include "data/ConstantData.h"

namespace abacoro {
namespace {
constexpr std::string_view Name = "Hint"; // of the call and of the routine
constexpr float AfterNo = 1;              // seconds
}

void Hints::after(float delay, Hint hint) {
    onlyAfterMistakes(std::move(hint));
    await(delay);
}

void Hints::every(float delay, Hint hint) {
    hint_ = std::move(hint);
    every_ = delay;
    await(delay);
}

void Hints::onlyAfterMistakes(Hint hint) {
    owner_.cancelCalls(Name);
    hint_ = std::move(hint);
    every_ = 0;
}

void Hints::stop() {
    owner_.cancelCalls(Name);
    owner_.stop(Name);
}

// A child who picks up the next piece before the hint has come gets it after the next mistake.
void Hints::mistake(bool wasHelped) {
    if (++mistakes_ >= PatientFor || wasHelped) await(AfterNo);
}

void Hints::beginBoard() {
    stop();
    mistakes_ = 0;
}

void Hints::await(float delay) {
    owner_.cancelCalls(Name);
    if (!ConstantData::isShowModeHint || !hint_) return;
    if (every_ > 0)
        owner_.callEvery(Name, delay, every_, [this] { show(); });
    else
        owner_.call(Name, delay, [this] { show(); });
}

void Hints::show() {
    if (mistakes_ >= PatientFor) mistakes_ = 0;
    owner_.stop(Name);
    owner_.start(Name, hint_());
}

} // namespace abacoro
