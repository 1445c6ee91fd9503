#include "modes/puzzles/crossmath/Option.h"

#include "base/Rgb.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/game/Speech.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Picture.h"

namespace abacoro::puzzles::crossmath {
namespace {

const ComponentType<Option> type{"CrossMathOption"};

struct Look {
    const char* picture;
    Color outline;
};
const Look Plain{"Texture/CrossMath/option", rgb(145, 74, 161)};
const Look Right{"Texture/CrossMath/option_right", rgb(45, 96, 0)};
const Look Wrong{"Texture/CrossMath/option_wrong", rgb(189, 51, 51)};

constexpr float Pops = 0.5f, Swells = 0.2f, Shakes = 0.8f, Wobbles = 1, LookStays = 1.2f;
constexpr float Swollen = 1.1f, ShakeWidth = 13, Elasticity = 0.3f;
constexpr int Vibration = 8;

void wear(Node& option, const Look& look) {
    option.need<Picture>().setImage(look.picture);
    option.need<Text>("Txt").style.outline = look.outline;
}

void wearBriefly(Option& option, const Look& look) {
    wear(option.node(), look);
    option.call("defaultSpriteSet", LookStays, [&option] { wear(option.node(), Plain); });
}

} // namespace

void Option::ScaleUpAnimation(int value, float delay) {
    putAway();
    value_ = value;
    wear(node(), Plain);
    ArabicLanguageController::showNumber(*number_, value);
    button_->interactable = true;
    scaleTo(node(), 1, Pops).ease(Ease::OutBack).delay(delay).onStart([this] {
        Speech(*this).effect("ObjectPopSound");
    });
}

void Option::ScaleDownAnimation() {
    stopTweens(node());
    button_->interactable = false;
    scaleTo(node(), 0, Pops).ease(Ease::InBack);
}

void Option::putAway() {
    stopTweens(node());
    button_->interactable = false;
    node().setScale(0);
}

void Option::HighlightAnimation() {
    wearBriefly(*this, Right);
    scaleTo(node(), Swollen, Swells).ease(Ease::Linear);
}

void Option::WrongAnimation() {
    wearBriefly(*this, Wrong);
    stopTweens(node());
    node().setScale(1);
    punchMove(node(), {ShakeWidth, 0}, Shakes, Vibration, Elasticity);
    punchScale(node(), {Swollen - 1, Swollen - 1}, Wobbles, Vibration, Elasticity);
}

} // namespace abacoro::puzzles::crossmath
