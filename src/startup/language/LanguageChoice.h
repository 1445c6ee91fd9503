// Carries out the choice of a language, whichever screen it was made on: fetches the voice behind the download screen,
// asks when that is slow, tells when it fails. It walks the table of Steps.h; the screens only show its phase and tell
// it what happens. Texts change only together with the voice, so the app is in one language at every moment.
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"
#include "startup/language/Steps.h"

namespace abacoro::startup {

class LanguageChoice : public Singleton<LanguageChoice> {
public:
    // `isFirstLaunchDetection`: it was chosen from the list on the first launch.
    void choose(const std::string& code, bool isFirstLaunchDetection = false);
    void tell(Happening happening);

    Phase phase() const { return phase_; }
    bool isAsking() const { return phase_ == Phase::Asking || phase_ == Phase::AskingAgain; }
    const std::string& chosen() const { return chosen_; }
    // The chosen language is spoken now.
    Event<> spoken;

protected:
    void frame() override { closeWhatIsOver(); }

private:
    void perform(Deed deed);
    Routine fetch();
    static Routine offerLater(std::string code);
    void speak();
    void tellFailure();
    void closeWhatIsOver();

    Phase phase_ = Phase::Resting;
    std::string chosen_, before_;
    Ref<Node> download_, question_;
};

} // namespace abacoro::startup
