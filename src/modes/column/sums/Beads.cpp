#include "modes/column/sums/Beads.h"

#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Picture.h"

namespace abacoro::column {
namespace {

const ComponentType<Beads> type{"ColumnBeads"};

constexpr float Loose = 38, Tight = 28; // from bead to bead
constexpr float Pop = 0.25f, Stagger = 0.05f, Regroup = 0.6f, Flight = 0.9f, Shadow = 0.18f;

// The first bead of a line stays where it is.
float placeOf(int index, float pitch) { return float(index % Beads::Line) * pitch - (Beads::Line - 1) * Loose / 2; }

} // namespace

void Beads::read(const Attributes& attributes) {
    ones_ = attributes.color("ones");
    more_ = attributes.color("more");
    tens_ = attributes.color("tens");
}

Node& Beads::bead(int index) const {
    return (index < Line ? first_ : second_)->need("Bead_" + std::to_string(index % Line + 1));
}

void Beads::clear() {
    for (int i = 0; i < 2 * Line; ++i) {
        stopTweens(bead(i));
        bead(i).setActive(false);
        bead(i).setAnchored({placeOf(i, Loose), 0});
        bead(i).setOpacity(1);
    }
    stopTweens(*stick_);
    stick_->setOpacity(0);
}

void Beads::lay(int first, int count) {
    const bool joinsOthers = first > 0 && bead(first - 1).isSwitchedOn();
    for (int i = 0; i < count; ++i) {
        Node& one = bead(first + i);
        one.need<Picture>().tint = joinsOthers ? more_ : ones_;
        growIn(one, Pop).delay(Stagger * float(i));
    }
}

void Beads::regroup(float pitch, Color color, float seconds) {
    for (int i = 0; i < Line; ++i) {
        Picture& picture = bead(i).need<Picture>();
        moveXTo(bead(i), placeOf(i, pitch), seconds).ease(Ease::OutBack);
        colorTo(bead(i), picture.tint, color, seconds, [&picture](Color now) { picture.tint = now; });
    }
    fadeTo(*stick_, pitch == Tight ? 1 : 0, seconds);
}

void Beads::bundle() { regroup(Tight, tens_, Regroup); }
void Beads::breakTen() { regroup(Loose, ones_, Regroup); }

void Beads::fetchTen(Vec2 from) {
    lay(0, Line);
    regroup(Tight, tens_, 0);
    const Vec2 home = first_->anchored();
    first_->setPosition(from);
    first_->setScale(0.2f);
    moveTo(*first_, home, Flight).ease(Ease::InOutQuad);
    scaleTo(*first_, 1, Flight);
}

void Beads::takeAway(int end, int count) {
    for (int i = 0; i < count; ++i) {
        fadeTo(bead(end - 1 - i), Shadow, Pop).delay(2 * Stagger * float(i));
        scaleTo(bead(end - 1 - i), 0.7f, Pop).ease(Ease::InBack).delay(2 * Stagger * float(i));
    }
}

} // namespace abacoro::column
