// The way from "this language, please" to speaking it, as one table; and what a first launch offers.
#pragma once

#include <optional>

namespace abacoro::startup {

// In all phases but the first, a voice is on its way and the download screen is up.
enum class Phase {
    Resting,
    Fetching,      // nothing to do but wait
    FetchingFirst, // the same for the language that was chosen from the list on the first launch
    Slow,          // the screen can be closed
    Asking,        // "wait, or go on in English?"
    Patient,       // the answer was to wait
    AskingAgain,   // only English is offered, and taken if nobody answers
};

enum class Happening {
    ChosenAtHand, // its voice is on the device, or it is the current one
    ChosenOffline,
    ChosenAfar,
    ChosenAfarFirst,
    Arrived,
    Failed,
    TimeUp,
    Wait,
    Skip,
    Dismissed, // the question was closed without an answer
    Cancel,
};

enum class Deed {
    None,
    Fetch,
    Speak,
    TellFailure,
    Ask,
    OfferLater, // the language from before stays; the new one is offered when its voice has come
    GiveUp,     // the language from before stays
};

struct Step {
    Phase to;
    Deed deed;
};

// Nothing if it means nothing in this phase.
std::optional<Step> stepAfter(Phase phase, Happening happening);
// The seconds after which a phase's time is up; 0 if it has no limit.
float limitOf(Phase phase);

enum class Offer { Nothing, DeviceLanguage, List };

struct Newcomer {
    bool isOnline = false;
    bool speaksEnglish = false;
    bool hasVoice = false; // that of the device's language is on the device
    bool countryHasLanguages = false;
};
Offer offerFor(const Newcomer& newcomer);

} // namespace abacoro::startup
