#include "modes/column/sums/Lesson.h"

#include <algorithm>

#include "content/sound/SpokenComparison.h"
#include "data/ConstantData.h"
#include "stage/scene/Template.h"

namespace abacoro::column {
namespace {

const ComponentType<Lesson> type{"ColumnLesson"};

// Seconds that each takes at least, also in a language that has no words for it.
constexpr float AddedTerm = 0.7f, SubtractedTerm = 1;
constexpr float Bundling = 3, Beat = 1, HalfBeat = 0.5f;
constexpr float Breath = 0.25f; // between two sentences
constexpr float Flight = 2, ShortFlight = 1.3f;

// Tovik may still be praising the last digit.
Waiting quiet() {
    return until([] { return !sounds().voiceOf("Tovik"); });
}

} // namespace

void Lesson::clear() {
    for (Note* note : {comparison_.get(), ones_.get(), tens_.get()}) note->clear();
    beads_->clear();
    sheet_->light("Default");
}

Term Lesson::term(Cell cell) const { return {std::to_string(digit(cell)), cell}; }

Routine Lesson::say(std::string line, float atLeast) {
    co_await quiet();
    co_await seconds(std::max(speech_.say(line) + Breath, atLeast));
}

void Lesson::reveal(Note& note, int place, const Term& term) {
    note.reveal(place, term.from ? std::optional(sheet_->pointOut(*term.from)) : std::nullopt);
    speech_.effect("ObjectPopSound");
}

Routine Lesson::tellRow(Ref<Note> note, std::vector<Term> terms, bool ofTens, std::function<void(int)> withTerm) {
    const float pace = sheet_->sum().borrows ? SubtractedTerm : AddedTerm;
    note->lay(terms, ofTens);
    co_await quiet();
    for (int i = 0; const Term& next : terms) {
        reveal(*note, i, next);
        if (withTerm) withTerm(i);
        const float length = speech_.sayNumber(next.text);
        co_await seconds(std::max(length, pace));
        ++i;
    }
}

// Each number appears as it is named and the sign with the verb, whatever order the language gives its words.
Routine Lesson::tellComparison() {
    const std::vector<Term> terms{term(Cell::TopOnes), {"<"}, term(Cell::BottomOnes)};
    const std::vector<std::string> words = spokenComparison(digit(Cell::TopOnes), digit(Cell::BottomOnes));
    comparison_->lay(terms, false);
    co_await quiet();
    for (std::size_t i = 0; i < words.size(); ++i) {
        for (int place = 0; const Term& next : terms) {
            const bool isNamed =
                next.from ? words[i] == ConstantData::GetNumberToStringName(next.text) : words[i].starts_with("is ");
            if (isNamed) reveal(*comparison_, place, next);
            ++place;
        }
        co_await seconds(std::max(speech_.say(words[i]) + pauseAfter(words, i), SubtractedTerm));
    }
}

Routine Lesson::explain(Cell box) {
    if (box == Cell::ResultTens) return tens();
    if (box == Cell::AboveTens) return carry();
    return sheet_->sum().borrows ? takeOnes() : addOnes();
}

Routine Lesson::addOnes() {
    const int upper = digit(Cell::TopOnes), lower = digit(Cell::BottomOnes);
    const std::vector<Term> row{
        term(Cell::TopOnes), {"+"}, term(Cell::BottomOnes), {"="}, {std::to_string(upper + lower)}};
    const auto count = [this, upper, lower](int term) {
        if (term == 0) beads_->lay(0, upper);
        if (term == 2) beads_->lay(upper, lower);
    };
    sheet_->light("Hint_1");
    co_await tellRow(ones_, row, false, count);
    beads_->bundle();
    speech_.effect("Column_Beads");
    co_await say("Column_Ten_ones_make_a_ten", Bundling);
    co_await lead(Cell::ResultOnes, ones_->resultDigit(true), "Column_The_ones_go_here", Flight);
}

Routine Lesson::carry() {
    sheet_->light("Hint_2");
    co_await lead(Cell::AboveTens, ones_->resultDigit(false), "Column_Carry_the_ten", ShortFlight);
}

Routine Lesson::borrow() {
    sheet_->light("Hint_1");
    beads_->lay(Beads::Line, digit(Cell::TopOnes));
    co_await tellComparison();

    sheet_->light("Hint_2");
    beads_->fetchTen(sheet_->pointOut(Cell::TopTens));
    co_await say("Column_Borrow_a_ten", Beat);
    co_await rewrite(Cell::AboveTens, "Column_One_ten_less");
    beads_->breakTen();
    speech_.effect("Column_Beads");
    co_await rewrite(Cell::BorrowedTen, "Column_The_ten_joins_the_ones");
    sheet_->write(Cell::OldOnes);
    co_await say("Column_Now_we_have", Beat);
}

// The pencil writes a small digit and crosses out the large one below it.
Routine Lesson::rewrite(Cell box, std::string line) {
    const float length = speech_.say(line) + Breath;
    sheet_->write(box);
    co_await seconds(HalfBeat);
    sheet_->crossOutBelow(box);
    co_await seconds(std::max(length - HalfBeat, Beat));
}

Routine Lesson::takeOnes() {
    const int all = Beads::Line + digit(Cell::OldOnes), taken = digit(Cell::BottomOnes);
    const std::vector<Term> row{
        {std::to_string(all), Cell::OldOnes}, {"-"}, term(Cell::BottomOnes), {"="}, {std::to_string(all - taken)}};
    const auto count = [this, all, taken](int term) {
        if (term == 2) beads_->takeAway(all, taken);
    };
    sheet_->light("Hint_1");
    co_await tellRow(ones_, row, false, count);
    co_await lead(Cell::ResultOnes, ones_->resultDigit(true), "Column_The_ones_go_here", Flight);
}

Routine Lesson::tens() {
    const bool borrows = sheet_->sum().borrows;
    std::vector<Term> row{term(Cell::AboveTens)};
    if (!borrows) row.insert(row.end(), {{"+"}, term(Cell::TopTens)});
    row.insert(row.end(),
               {{borrows ? "-" : "+"}, term(Cell::BottomTens), {"="}, {std::to_string(digit(Cell::ResultTens))}});
    sheet_->light("Hint_3");
    co_await say("Column_Now_the_tens", HalfBeat);
    co_await tellRow(tens_, row, true);
    const float flight = borrows ? Flight : ShortFlight;
    co_await lead(Cell::ResultTens, tens_->resultDigit(true), "Column_The_tens_go_here", flight);
}

// The digit flies from its note into its box. Nobody has to wait until the line about it is over.
Routine Lesson::lead(Cell box, Vec2 from, std::string line, float flight) {
    sheet_->ring(box);
    sheet_->suggest(box, from, flight);
    breakOff();
    start("line", say(line, 0));
    co_await seconds(flight);
}

void Lesson::breakOff() { stop("line"); }

Routine Lesson::workThrough() {
    co_await say("Column_Start_with_the_ones", Beat);
    if (sheet_->sum().borrows) co_await borrow();
    for (const ColumnSum::Step& step : sheet_->sum().steps) {
        if (sheet_->sum().isBorrow(step.cell)) continue;
        co_await explain(step.cell);
        co_await quiet();
        sheet_->write(step.cell);
        co_await seconds(Beat);
    }
    sheet_->light("CompleteHint");
}

} // namespace abacoro::column
