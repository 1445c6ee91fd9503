/*
 * Turns touches on a row of stars into a rating that is reported late. Pressing or dragging goes
 * through light(), which stops a running countdown and shows the new count; letting go starts the
 * countdown anew, and only its end raises OnClickEvent. So curr_Star can be ahead of what
 * listeners have been told.
 */
#include "outreach/rating/StarForRateUs.h"

#include "content/locale/ArabicLanguageController.h"
#include "content/sound/AudioManager.h"
#include "stage/scene/Focusable.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::outreach {
namespace {

constexpr float CountsAfter = 2, PopSeconds = 0.25f, PopsApart = 0.04f;

// One of the five; its first child is the star when it is lit.
class RatingStar : public Focusable {
public:
    void onDown(const Pointer&) override { strip().light(number_); }
    void onDrag(const Pointer& pointer) override { strip().lightAt(pointer.position); }
    void onUp(const Pointer&) override { strip().release(); }
    // A submit has no finger to lift, so it lights and releases in one go.
    void onSubmit() override {
        strip().light(number_);
        strip().release();
    }
    // Must be the star's index in the row plus one, since lightAt counts that way; otherwise a
    // press and a drag on the same star would differ.
    void read(const Attributes& attributes) override { number_ = attributes.whole("number"); }

private:
    StarForRateUs& strip() const { return node().parent()->need<StarForRateUs>(); }
    int number_ = 0;
};

const ComponentType<RatingStar> starType{"RatingStar"};
const ComponentType<StarForRateUs> type{"StarForRateUs"};

} // namespace

void StarForRateUs::activated() { row_->reversed = ArabicLanguageController::IsArabicLanguage; }

void StarForRateUs::light(int stars) {
    // Done even when the count stays the same, so that a finger held on a star keeps the rating
    // open.
    cancelCalls("CallOnClickAfterDelay");
    const int before = std::exchange(curr_Star, stars);
    if (stars == before) return;
    OnTouched.raise();
    AudioManager::Instance().PlayButtonClickSound();
    for (int i = 0; i < node().childCount(); ++i) {
        Node& lit = node().child(i).child(0);
        lit.setActive(i < stars);
        // Only newly lit stars pop. From 2 to 5 these are indexes 2, 3 and 4, with delays of 0,
        // 0.04 and 0.08 seconds; from 5 to 2 none does.
        if (i < before || i >= stars) continue;
        stopTweens(lit);
        growIn(lit, PopSeconds).delay(float(i - before) * PopsApart);
    }
}

// A finger outside every star changes nothing, so the last count stays.
void StarForRateUs::lightAt(Vec2 onCanvas) {
    for (int i = 0; i < node().childCount(); ++i)
        if (node().child(i).canvasRect().contains(onCanvas)) light(i + 1);
}

void StarForRateUs::release() {
    cancelCalls("CallOnClickAfterDelay");
    call("CallOnClickAfterDelay", CountsAfter, [this] { OnClickEvent.raise(curr_Star); });
}

} // namespace abacoro::outreach
