#include "startup/language/Steps.h"

namespace abacoro::startup {
namespace {

using enum Phase;
using enum Happening;

constexpr std::optional<Phase> Busy; // any phase but Resting

constexpr struct {
    std::optional<Phase> from;
    Happening on;
    Step step;
} Rows[]{
    {Resting, ChosenAtHand, {Resting, Deed::Speak}},  {Resting, ChosenOffline, {Resting, Deed::TellFailure}},
    {Resting, ChosenAfar, {Fetching, Deed::Fetch}},   {Resting, ChosenAfarFirst, {FetchingFirst, Deed::Fetch}},

    {Fetching, TimeUp, {Slow, Deed::None}},           {Slow, Cancel, {Resting, Deed::GiveUp}},

    {FetchingFirst, TimeUp, {Asking, Deed::Ask}},     {Asking, Wait, {Patient, Deed::None}},
    {Asking, Skip, {Resting, Deed::OfferLater}},      {Asking, Dismissed, {Slow, Deed::None}},
    {Patient, TimeUp, {AskingAgain, Deed::Ask}},      {Patient, Cancel, {Resting, Deed::GiveUp}},
    {AskingAgain, Skip, {Resting, Deed::OfferLater}}, {AskingAgain, TimeUp, {Resting, Deed::OfferLater}},
    {AskingAgain, Dismissed, {Slow, Deed::None}},

    {Busy, Arrived, {Resting, Deed::Speak}},          {Busy, Failed, {Resting, Deed::TellFailure}},
};

constexpr struct {
    Phase phase;
    float seconds;
} Limits[]{{Fetching, 10}, {FetchingFirst, 10}, {Patient, 10}, {AskingAgain, 15}};

} // namespace

std::optional<Step> stepAfter(Phase phase, Happening happening) {
    for (const auto& row : Rows)
        if (row.on == happening && (row.from ? row.from == phase : phase != Resting)) return row.step;
    return {};
}

float limitOf(Phase phase) {
    for (const auto& limit : Limits)
        if (limit.phase == phase) return limit.seconds;
    return 0;
}

Offer offerFor(const Newcomer& newcomer) {
    if (!newcomer.countryHasLanguages) return Offer::Nothing;
    if (newcomer.speaksEnglish) return newcomer.isOnline ? Offer::List : Offer::Nothing;
    return newcomer.isOnline || newcomer.hasVoice ? Offer::DeviceLanguage : Offer::Nothing;
}

} // namespace abacoro::startup
