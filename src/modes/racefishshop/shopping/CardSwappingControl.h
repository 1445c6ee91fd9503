// Paying by card: the child draws the card through the slot and types the result of the sum that the machine shows.
// It begins when its node is shown.
#pragma once

#include <optional>
#include <string>

#include "core/game/HelpingHand.h"
#include "core/game/Hints.h"
#include "core/game/Speech.h"
#include "modes/racefishshop/StagedSums.h"
#include "stage/scene/Event.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::racefishshop::shopping {

class CardSwappingControl : public Component {
public:
    // Comes once; then the machine goes away by itself.
    Event<> paid;

    // The card tells these.
    void OnBeginDrag(const Pointer& pointer);
    void OnDrag(const Pointer& pointer);
    void OnEndDrag(const Pointer& pointer);

protected:
    void started() override;

private:
    Routine enter();
    void helpAfter(float delay);
    Routine swipe();
    void SetEquation();
    void awaitKey();
    void pointAtKey();
    void OnNumberBtnClick(Node& key, int digit);
    void OnClearButtonClick();
    void showTyped();
    Routine PlayRightAnimation();
    Routine PlayWrongAnimation();

    enum class Step { Entering, Swiping, InSlot, Typing, Paid } step_ = Step::Entering;
    StagedSums sums_;
    std::string userAnswer;
    std::optional<Vec2> offset; // of the card from the finger, while it is held
    int finger_ = 0;
    bool isNew_ = false;     // until the end of the first trip on which a card was picked up
    bool wasHelped_ = false; // when the card was picked up
    std::size_t clicks_ = 0;

    Speech speech_{*this};
    HelpingHand hand_{*this};
    Hints hints_{*this};
    Child<Node> card_{this, "Card"}, reader_{this, "Reader"}, slot_{this, "Reader/CollisionArea"},
        invitation_{this, "Reader/Invitation"}, equation_{this, "Reader/Equation"}, keys_{this, "Reader/Keys"},
        digits_{this, "Reader/Keys/Digits"};
    Child<Text> typed_{this, "Reader/Equation/Typed"};
    Child<Button> clear_{this, "Reader/Keys/btn_Clear"};
};

} // namespace abacoro::racefishshop::shopping
