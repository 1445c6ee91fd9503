/*
 * Edits a text with one caret and shows the part of it that fits. While the field is being edited,
 * frame() passes the keys to press() and insert(), which change letters_ and caret_; show() then
 * builds everything else anew from these: the draft with the unfinished input, the visible lines
 * and the place of the caret that draw() paints. Line breaks come from measuring with ruler_, so
 * show() gives it the style before any line is made. Whatever changes the letters, the caret or
 * the composed text has to call show() afterwards.
 */
#include "stage/forms/TextField.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "stage/base/Utf8.h"
#include "stage/forms/Writing.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace stage {
namespace {
const ComponentType<TextField> type{"TextField"};

constexpr float RepeatAfter = 0.45f, RepeatEvery = 0.05f, Blink = 1.1f; // seconds
// In parts of the size of the letters.
constexpr float CaretWidth = 0.07f, CaretAbove = 0.82f, CaretBelow = 0.2f, LinePitch = 1.25f;
constexpr std::size_t LongestLine = 200; // letters; nothing beyond them needs measuring

Ref<TextField> editing; // there is one keyboard

// Without the letters that no font has, such as emojis, and without the joiners that held those together.
std::u32string showable(std::string_view typed, const TextStyle& style) {
    constexpr char32_t Joiner = 0x200D;
    std::u32string kept;
    bool refused = false;
    for (const char32_t letter : letters(typed)) {
        const auto font = Fonts::family(style.font, false).fontFor(letter);
        // A joiner shares the fate of the letter before it, so a joined emoji goes as a whole,
        // while joiners between letters that are kept stay. Control characters pass here; insert()
        // decides about them.
        if (letter != Joiner) refused = letter >= ' ' && !(font && font->has(letter));
        if (!refused) kept += letter;
    }
    return kept;
}
} // namespace

void TextField::read(const Attributes& attributes) {
    // A negative limit becomes 0, which insert() takes as no limit.
    limit_ = std::size_t(std::max(0, attributes.whole("limit")));
    wraps_ = attributes.yes("lines");
}
void TextField::copied(const Component& original) {
    Focusable::copied(original);
    letters_ = static_cast<const TextField&>(original).letters_;
}

std::string TextField::text() const { return utf8(letters_); }

void TextField::setText(std::string_view text) {
    // Taken as given: limit_ and accepts are asked only in insert().
    const std::u32string before = std::exchange(letters_, letters(text));
    caret_ = letters_.size();
    show();
    if (letters_ != before) changed.raise(this->text());
}

// ---- writing

void TextField::edit() {
    if (isEditing_ || !isActive()) return;
    // Before the assignment below, because finish() clears the shared reference.
    if (editing) editing->finish();
    editing = *this;
    isEditing_ = true;
    beganIn_ = world().clock.frames;
    caret_ = letters_.size();
    world().input.writingAt = node().canvasRect();
    show();
    began.raise();
}

void TextField::finish() {
    // Losing the focus and being hidden both lead here, even when nothing is being edited; the
    // exchange lets ended be raised once per edit.
    if (!std::exchange(isEditing_, false)) return;
    editing = nullptr;
    world().input.writingAt.reset();
    heldKey_.clear();
    composed_.clear();
    // Brings a scrolled text back to its beginning when it is shown.
    caret_ = 0;
    show();
    ended.raise(text());
}

void TextField::onClick(const Pointer& pointer) {
    edit();
    // While something is being composed, lines_ counts letters of the draft, and those positions
    // do not fit letters_.
    if (!isEditing_ || !composed_.empty()) return;
    const Node& box = shown_->node();
    const Vec2 at = box.toCanvas().inverse()(pointer.position) - box.rect().middle();
    // From the base line up to the middle of the caret: 0.31 of the size, so 12.4 for letters of
    // 40. Rows are compared by this middle and not by their base line.
    const float middle = shown_->block().shownSize() * (CaretAbove - CaretBelow) / 2;
    std::pair nearest(INFINITY, INFINITY); // the row counts first
    for (std::size_t row = 0; row < lines_.size(); ++row)
        for (std::size_t letter = lines_[row].first; letter <= lines_[row].end; ++letter) {
            const Vec2 way = placeOf(row, letter) - at;
            const std::pair off(std::abs(way.y + middle), std::abs(way.x));
            if (off < nearest) nearest = off, caret_ = letter;
        }
    show();
}

void TextField::frame() {
    if (!isEditing_ || world().clock.frames == beganIn_) return;
    Input& input = world().input;
    input.writingAt = node().canvasRect();
    const std::u32string before = letters_;
    takeKeys();
    // One notice for all the strokes of a frame, and ahead of the ended that finish() may raise
    // below.
    if (letters_ != before) changed.raise(text());
    const auto isBeside = [this](const Touch& touch) {
        return touch.phase == Touch::Phase::Began && !node().canvasRect().contains(touch.position);
    };
    const bool entered = !wraps_ && (input.wentDown("Enter") || input.wentDown("Keypad Enter"));
    if (entered || input.wentDown("Tab") || std::ranges::any_of(input.fingers(), isBeside)) finish();
}

void TextField::takeKeys() {
    const Input& input = world().input;
    const double now = world().clock.real;
    const bool repeats = !heldKey_.empty() && input.isDown(heldKey_) && now >= repeatsAt_;
    // Nothing new: show() would measure everything again and restart the blinking, so that the
    // caret never went out.
    if (!repeats && input.strokes().empty() && composed_ == input.composed()) return;
    if (repeats && input.strokes().empty()) {
        press(heldKey_);
        repeatsAt_ = now + RepeatEvery;
    }
    // Held letters are repeated by the desktop, and come as text.
    for (const Input::Stroke& stroke : input.strokes()) {
        insert(showable(stroke.text, shown_->style));
        // composed_ is still that of the previous frame, so the key that completes a composition
        // is not pressed here either.
        if (composed_.empty()) press(stroke.key); // else the key was for the input method
        heldKey_ = stroke.key;
        // A key that went down at 10 s acts again from 10.45 s on, and then every 0.05 s.
        repeatsAt_ = now + RepeatAfter;
    }
    composed_ = input.composed();
    show();
}

void TextField::press(const std::string& key) {
    // The arrows follow the eye: in a text that runs to the left, Right leads to earlier letters.
    const bool turned = Writing::isRightToLeft(text());
    if (key == "Backspace" && caret_ > 0) letters_.erase(--caret_, 1);
    // At the end of the text this erases nothing, which the string allows.
    if (key == "Delete") letters_.erase(caret_, 1);
    if (key == (turned ? "Right" : "Left") && caret_ > 0) --caret_;
    if (key == (turned ? "Left" : "Right") && caret_ < letters_.size()) ++caret_;
    if (key == "Home") caret_ = 0;
    if (key == "End") caret_ = letters_.size();
    if (key == "Enter" || key == "Keypad Enter") insert(U"\n");
}

void TextField::insert(std::u32string_view typed) {
    for (const char32_t letter : typed) {
        // A new line counts only in a field that wraps, so the Enter that ends a single line
        // leaves no trace in it. Tabs and other control characters are dropped.
        const bool isWritten = letter == '\n' ? wraps_ : letter >= ' ' && letter != 0x7F;
        // Asked letter by letter: with a limit of 20 and 18 letters present, the first two of a
        // longer insertion are taken.
        if (isWritten && (limit_ == 0 || letters_.size() < limit_) && (!accepts || accepts(letter)))
            letters_.insert(caret_++, 1, letter);
    }
}

// ---- showing

std::string TextField::part(std::size_t first, std::size_t end) const {
    return utf8(std::u32string_view(draft_).substr(first, end - first));
}

// Between two bars, so that blanks at the ends count.
float TextField::widthOf(std::size_t first, std::size_t end) const {
    const auto measured = [this](const std::string& text) {
        ruler_.setText("|" + text + "|", true);
        return ruler_.needed().x;
    };
    // Measured as it will be drawn, since turned and joined letters may have other widths; the two
    // bars are subtracted again.
    return measured(Writing::asSeen(part(first, end))) - measured("");
}

// As many letters as there is room for, but at least one.
TextField::Line TextField::lineFrom(std::size_t first) const {
    // Without a line break find() gives the greatest number, and the other two bounds decide.
    const std::size_t most = std::min({draft_.find('\n', first), draft_.size(), first + LongestLine});
    const auto ends = std::views::iota(std::min(first + 1, most), most);
    // A binary search, which relies on the width growing with each letter. If five of ten letters
    // fit, the ends 1 to 4 can take one more and 5 cannot, so the line ends at 5. The candidates
    // begin at first + 1: even a letter wider than the box is taken, and wrap() always moves on.
    const auto last =
        std::ranges::partition_point(ends, [&](std::size_t end) { return widthOf(first, end + 1) <= box_.x; });
    return {first, last == ends.end() ? most : *last};
}

void TextField::scrollSideways(std::size_t caret) {
    // Starts from the old position, so the text moves only when it must: first right until the
    // caret fits, then left again while the whole rest has room, as after deleting.
    std::size_t first = std::min(caret, lines_.empty() ? 0 : lines_.front().first);
    while (first + 1 < caret && widthOf(first, caret) > box_.x) ++first;
    while (first > 0 && widthOf(first - 1, draft_.size()) <= box_.x) --first;
    lines_ = {lineFrom(first)};
}

void TextField::wrap(std::size_t caret) {
    const std::size_t topLetter = lines_.empty() ? 0 : lines_.front().first;
    lines_.clear();
    // The <= gives an empty text one line, and a text that ends in a line break an empty last one
    // for the caret.
    for (std::size_t first = 0; first <= draft_.size();) {
        Line line = lineFrom(first);
        const auto endsWord = [this](std::size_t at) { return at == draft_.size() || draft_[at] <= ' '; };
        // A line cut inside a word goes back to its last blank: "one two" with room for five
        // letters becomes "one" and "two". A word longer than the row has no such blank and stays
        // cut.
        if (const std::size_t blank = draft_.rfind(' ', line.end);
            !endsWord(line.end) && blank != draft_.npos && blank > first)
            line.end = blank;
        lines_.push_back(line);
        // The blank or line break at the end belongs to neither line.
        first = line.end + (endsWord(line.end) ? 1 : 0);
    }
    const auto rowOf = [this](std::size_t letter) {
        return std::ranges::upper_bound(lines_, letter, {}, &Line::first) - lines_.begin() - 1;
    };
    const TextStyle& style = shown_->style;
    const long all = std::ssize(lines_);
    // A box 150 high holds three rows of size 40 at a spacing of 1, since each takes 50.
    const long rows = std::clamp(long(box_.y / ((style.size + style.larger) * style.lineSpacing * LinePitch)), 1L, all);
    // Keeps the old top row if the caret stays in view, and leaves no empty rows below the last
    // line. With ten lines, three rows, the old top at 2 and the caret in row 6, the top becomes
    // 4.
    const long top = std::min(std::clamp(rowOf(topLetter), rowOf(caret) - rows + 1, rowOf(caret)), all - rows);
    lines_ = {lines_.begin() + top, lines_.begin() + top + rows};
}

void TextField::show() {
    const std::u32string composed = showable(composed_, shown_->style);
    const std::size_t caret = caret_ + composed.size();
    draft_ = std::u32string(letters_).insert(caret_, composed);
    shown_->style.fits = false;
    ruler_.setStyle(shown_->style);
    box_ = shown_->node().rect().size();
    wraps_ ? wrap(caret) : scrollSideways(caret);
    std::string seen;
    for (const Line& line : lines_)
        seen += (&line == lines_.data() ? "" : "\n") + Writing::asSeen(part(line.first, line.end));
    shown_->setLines(seen, text());
    if (placeholder_) placeholder_->setActive(draft_.empty());
    // After setLines(), because placeOf() reads the drawn lines. The last match wins: where a word
    // is cut at letter 5, a caret at 5 stands at the start of the lower row.
    for (std::size_t row = 0; row < lines_.size(); ++row)
        if (lines_[row].first <= caret) caretAt_ = placeOf(row, std::min(caret, lines_[row].end));
    // The caret is lit right after every change.
    blinksFrom_ = world().clock.real;
}

void TextField::arrange() {
    // ruler_ and box_ hold what the last show() worked with, so a difference means that the lines
    // are out of date.
    if (box_ != shown_->node().rect().size() || ruler_.style() != shown_->style) show();
}

Vec2 TextField::placeOf(std::size_t row, std::size_t letter) const {
    const std::vector<TextBlock::Line>& drawn = shown_->block().lines();
    const TextBlock::Line& there = drawn[std::min(row, drawn.size() - 1)];
    const Line& line = lines_[row];
    const float way = widthOf(line.first, letter);
    const bool turned = Writing::isRightToLeft(part(line.first, line.end));
    // In a line that runs to the left, the way is counted from its right edge.
    return {turned ? there.left + there.width - way : there.left + way, there.base};
}

void TextField::draw(Painter& painter, const Affine& place, Color tint) {
    if (!isEditing_ || std::fmod(world().clock.real - blinksFrom_, Blink) > Blink * 0.6) return;
    const Node& box = shown_->node();
    const float size = shown_->block().shownSize();
    Vec2 foot = box.rect().middle() + caretAt_ - Vec2{CaretWidth / 2, CaretBelow} * size;
    // A single line begins in the middle, where the placeholder stands: the caret goes before its words.
    if (placeholder_ && draft_.empty() && !wraps_) {
        const Text& hint = placeholder_->need<Text>();
        float reach = 0;
        for (const TextBlock::Line& line : hint.block().lines()) reach = std::max(reach, line.width / 2);
        // With a hint 200 wide and letters of 40, the caret moves 100 + 11.2 to the side where the
        // hint begins.
        foot.x += (Writing::isRightToLeft(hint.text()) ? 1.f : -1.f) * (reach + 4 * CaretWidth * size);
    }
    // The caret is measured in the text's box but place belongs to this node, so the way leads
    // from the box to the canvas and back into the node.
    painter.quad(nullptr, {}, {foot.x, foot.y, CaretWidth * size, (CaretAbove + CaretBelow) * size},
                 place * node().toCanvas().inverse() * box.toCanvas(), tint * shown_->style.color);
}

} // namespace stage
