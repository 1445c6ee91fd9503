// The six games about an equation: counting with things, quiz and puzzle, each for addition and for subtraction. What
// differs between them stands in one table (EquationGame.cpp).
#pragma once

#include <string_view>
#include <vector>

#include "core/drag/DragGame.h"
#include "data/ConstantData.h"
#include "modes/learning/Questions.h"
#include "stage/scene/Template.h"

namespace abacoro::learning {

struct EquationKind {
    const char* modeName;
    char sign;
    int largestNumber;
    // In seconds, one after the other: until the equation appears; from its last part to the pieces; from the right
    // answer to the cheers; from the stars to the reading; from the fireworks to the Next button.
    float fillsAfter, piecesAfter, cheersAfter, readsAfter, nextAfter;
    DragGameKind game;
    static const EquationKind& of(std::string_view modeName);
};

// What the six add to a DragGame or a RingGame: they draw an equation, and a solved one goes into the child's report
// and is read aloud.
template <class Story> class EquationGame : public Story {
public:
    // mode="Adding Puzzle"
    void read(const Attributes& attributes) override {
        kind_ = &EquationKind::of(attributes.text("mode"));
        questions = Questions(kind_->sign, kind_->largestNumber, kind_->largestNumber > 20);
    }

protected:
    // The parts of the equation in the order of reading; each has a machine and shows a text.
    virtual std::vector<Ref<Node>> equation() const = 0;
    // It is solved: puts away what is in the way, so that it can be read aloud.
    virtual void clearBoard() = 0;

    const DragGameKind& kind() const override { return kind_->game; }
    void drawQuestion() override { questions.draw(ConstantData::NumberGenerationRange, this->solvedCount); }

    Routine celebrate() override {
        report(questions.equation(), kind_->modeName, this->RetryCount);
        co_await this->celebration.applause(equation()[2], "board_particles", kind_->cheersAfter);
        clearBoard();
        co_await seconds(kind_->readsAfter);
        this->start(tovik().ShowingAlphabats(0));
        co_await this->speech.readAloud(equation());
        this->celebration.party();
        co_await seconds(0.2f);
        this->celebration.wave(equation());
        co_await seconds(kind_->nextAfter);
    }

    Questions questions{'+', 50, false};
    const EquationKind* kind_ = nullptr;
};

} // namespace abacoro::learning
