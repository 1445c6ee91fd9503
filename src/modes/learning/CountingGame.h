// "Adding Fun" and "Subtracting Fun": the sum lies on the table as things that can be counted by tapping them. Of a
// subtraction, what is taken away fades.
#pragma once

#include <map>

#include "core/drag/ThingKinds.h"
#include "modes/learning/QuizGame.h"

namespace abacoro::learning {

class CountingGame : public QuizGame {
protected:
    void drawQuestion() override;
    Routine showBoard() override;
    void clearBoard() override;
    void answeredWrong() override;
    const char* announcement() const override { return adds() ? pair_.name() : single_.name(); }
    Node& sum() const override { return board().need("GameplayBoard/TopPanel"); }

private:
    bool adds() const { return questions.equation().adds(); }
    void layThings();

    ThingPair pair_;                      // of a sum
    ThingKind single_;                    // of a subtraction
    std::map<int, VariantPool> variants_; // by its first number
};

} // namespace abacoro::learning
