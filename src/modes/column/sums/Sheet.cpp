#include "modes/column/sums/Sheet.h"

#include <array>

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::column {
namespace {

const ComponentType<Sheet> type{"ColumnSheet"};

// In the order of Cell.
constexpr std::array<const char*, CellCount> CellNames{"addend1TensText",    "addend1OnesText", "addend2TensText",
                                                       "addend2OnesText",    "carryText",       "Borrow_Ones_1_Text",
                                                       "Borrow_Ones_2_Text", "resultOnesText",  "resultTensText"};
constexpr std::array Given{Cell::TopTens, Cell::TopOnes, Cell::BottomTens, Cell::BottomOnes};
constexpr std::array Boxes{Cell::AboveTens, Cell::BorrowedTen, Cell::OldOnes, Cell::ResultOnes, Cell::ResultTens};

// Where things stand across the page. A mirrored column leaves room for its sign beside the pencil.
struct Places {
    float notes, besideNotes, alone;
};
constexpr Places Usual{172, -186, 16}, Mirrored{-178, 156, -16};
constexpr float CarryBow = 96;
constexpr float level1FadeDuration = 0.5f, level1FadeStagger = 0.08f;
constexpr float Writing = 0.833f, Crossing = 0.5f, Settle = 0.25f, Pale = 0.5f, Crossed = 0.6f;
constexpr float PencilComes = 0.2f, PencilStays = 1.4f, PencilGoes = 0.5f;
constexpr float PencilLeans = -62; // away from the digits that it writes about

Text& textOf(const Node& cell, std::string_view which = "Digit") { return cell.need<Text>(which); }

} // namespace

Node& Sheet::at(Cell cell) const { return BoxParent->need(CellNames[std::size_t(cell)]); }

void Sheet::show(const ColumnSum& sum, bool withNotes) {
    sum_ = sum;
    clearRing();
    for (const Cell cell : Given) {
        ArabicLanguageController::showNumber(textOf(at(cell)), sum.digitAt(cell));
        at(cell).setOpacity(1);
    }
    ArabicLanguageController::showNumber(sign_->need<Text>(), sum.borrows ? "-" : "+");
    for (const Cell box : Boxes) {
        textOf(at(box)).setText("");
        at(box).need("Suggestion").setActive(false);
        at(box).need("Line").setActive(box >= Cell::ResultOnes || (box == Cell::AboveTens && !sum.borrows));
    }
    CrossLine_BorrowTense->setActive(false);
    CrossLine_BorrowOnce->setActive(false);

    Box_Localized->setActive(currentLocale().placesAreNamed);
    Level_1Parent->setActive(withNotes);
    doodles_->setActive(!withNotes);
    const Places& places = ArabicLanguageController::IsArabicLanguage ? Mirrored : Usual;
    Level_1Parent->setAnchored({places.notes, Level_1Parent->anchored().y});
    BoxParent->setAnchored({withNotes ? places.besideNotes : places.alone, BoxParent->anchored().y});
}

void Sheet::fadeInQuestion() {
    float delay = 0;
    for (Node* part : {&at(Given[0]), &at(Given[1]), &at(Given[2]), &at(Given[3]), sign_.get()}) {
        part->setOpacity(0);
        fadeTo(*part, 1, level1FadeDuration).ease(Ease::Linear).delay(delay);
        delay += level1FadeStagger;
    }
}

Routine Sheet::turnPage(float time) {
    nextPage_->setScale({1, 0});
    nextPage_->setOpacity(1);
    speech_.effect("Column_Page", time / 2);
    co_await scaleYTo(*nextPage_, 1, time / 2).delay(time / 2).ease(Ease::InOutSine);
    fadeTo(*nextPage_, 0, Settle);
}

void Sheet::light(std::string_view state) { trigger(*TextPanel, state); }

void Sheet::ring(Cell box) {
    Node* next = &at(box).need("Ring_Yelow_Particle");
    if (ring_.get() != next) clearRing();
    ring_ = next;
    ring_->setActive(true);
    at(box).need("Line").setActive(true);
    if (box == Cell::BorrowedTen) at(Cell::OldOnes).need("Line").setActive(true); // the two are one number
}

void Sheet::clearRing() {
    if (ring_) ring_->setActive(false);
    ring_ = nullptr;
}

void Sheet::suggest(Cell box, Vec2 from, float flight) {
    Text& text = textOf(at(box), "Suggestion");
    ArabicLanguageController::showNumber(text, sum_.digitAt(box));
    Node& digit = text.node();
    stopTweens(digit);
    digit.setOpacity(1);
    digit.setPosition(from);
    growIn(digit, Settle);
    speech_.effect("Column_Hop");
    // It leaves its note at once, so that it is never read as a part of it. The carry has to jump over it.
    const float height = digit.anchored().y, bow = box == Cell::AboveTens ? CarryBow : 0;
    valueTo(digit, 0, 1, flight, [&digit, height, bow](float gone) {
        digit.setAnchored({digit.anchored().x, height * (1 - gone) + bow * 4 * gone * (1 - gone)});
    }).ease(bow > 0 ? Ease::OutSine : Ease::OutCubic);
    moveXTo(digit, 0, flight).ease(Ease::InOutSine);
    fadeTo(digit, Pale, Settle).delay(flight);
}

void Sheet::setDigit(Cell box) {
    ArabicLanguageController::showNumber(textOf(at(box)), sum_.digitAt(box));
    at(box).need("Suggestion").setActive(false);
    at(box).need("Line").setActive(false);
    clearRing();
}

void Sheet::fill(Cell box) {
    setDigit(box);
    trigger(at(box), "Correct");
    Node& sparks = at(box).need("Right_Ans_particle");
    showAnew(sparks);
}

void Sheet::write(Cell box) {
    setDigit(box);
    Node& digit = textOf(at(box)).node();
    digit.setOpacity(0);
    fadeTo(digit, 1, Writing);
    stop("scribble");
    start("scribble", scribble(at(box).position()));
}

void Sheet::crossOutBelow(Cell box) {
    if (!sum_.isBorrow(box) || box == Cell::OldOnes) return;
    Node& line = box == Cell::AboveTens ? *CrossLine_BorrowTense : *CrossLine_BorrowOnce;
    line.setActive(true);
    valueTo(line, 0, 1, Crossing, [&picture = line.need<Picture>()](float drawn) { picture.fill = drawn; });
    fadeTo(at(box == Cell::AboveTens ? Cell::TopTens : Cell::TopOnes), Crossed, Crossing);
}

Vec2 Sheet::pointOut(Cell cell) {
    trigger(at(cell), "Look");
    return at(cell).position();
}

Routine Sheet::scribble(Vec2 at) {
    stopTweens(*pencil_);
    turnTo(*pencil_, PencilLeans, PencilComes);
    co_await moveCanvasTo(*pencil_, at, PencilComes);
    trigger(*pencil_, "Scribble");
    speech_.effect("Column_Pencil");
    co_await seconds(PencilStays);
    turnTo(*pencil_, 0, PencilGoes);
    moveTo(*pencil_, pencilRest_, PencilGoes).ease(Ease::InOutQuad);
}

} // namespace abacoro::column
