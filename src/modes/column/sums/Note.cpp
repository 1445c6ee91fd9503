#include "modes/column/sums/Note.h"

#include <cctype>

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/game/TextWidth.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::column {
namespace {

const ComponentType<Note> type{"ColumnNote"};

constexpr float WideElement = 65, Gap = 6, Border = 18, HalfDigit = 17;
constexpr float Unfold = 0.3f, Pop = 0.35f, Hop = 0.5f, HopsFromScale = 1.6f;

} // namespace

void Note::read(const Attributes& attributes) {
    ones_ = attributes.color("ones");
    tens_ = attributes.color("tens");
}

void Note::addElement(const std::string& text, bool ofTens) {
    Node& element = equationElement->copy(*terms_);
    Text &first = element.need<Text>("First"), &last = element.need<Text>("Last");
    ArabicLanguageController::showNumber(last, text.substr(text.size() - 1));
    if (std::isdigit(text.back())) last.style.color = ofTens ? tens_ : ones_;
    if (text.size() > 1) {
        ArabicLanguageController::showNumber(first, text.substr(0, 1));
        first.style.color = tens_;
        first.node().setAnchored({-HalfDigit, 0});
        last.node().setAnchored({HalfDigit, 0});
        element.setSize({WideElement, element.size().y});
    }
    // Its point has to stay at the smaller number.
    if (text == "<") last.setText(ArabicLanguageController::IsArabicLanguage ? ">" : "<", text);
}

void Note::lay(const std::vector<Term>& terms, bool ofTens) {
    clear();
    for (const Term& term : terms) addElement(term.text, ofTens);
    node().setSize({lineUp(*terms_, Gap) + 2 * Border, node().size().y});
    node().setActive(true);
    node().setOpacity(0);
    fadeTo(node(), 1, Unfold);
}

void Note::reveal(int term, std::optional<Vec2> from) {
    Node& element = terms_->child(term);
    element.setActive(true);
    if (from) {
        const Vec2 home = element.anchored();
        element.setPosition(*from);
        moveTo(element, home, Hop).ease(Ease::InOutQuad);
    }
    element.setScale(from ? HopsFromScale : 0);
    scaleTo(element, 1, from ? Hop : Pop).ease(Ease::OutBack);
}

Vec2 Note::resultDigit(bool last) const {
    return terms_->child(terms_->childCount() - 1).need(last ? "Last" : "First").position();
}

void Note::clear() {
    destroyChildren(*terms_);
    node().setActive(false);
}

} // namespace abacoro::column
