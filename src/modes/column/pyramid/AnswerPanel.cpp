#include "modes/column/pyramid/AnswerPanel.h"

#include <string>

#include "base/Chance.h"
#include "core/game/Speech.h"
#include "modes/column/pyramid/Pyramid.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::column::pyramid {
namespace {

const ComponentType<AnswerPanel> type{"PyramidAnswerPanel"};

constexpr float RestsAt = 8, WaitsAt = -220, Slides = 0.5f, WhooshAfter = 0.2f, ButtonGap = 0.1f;
constexpr float Pale = 0.45f, Brightens = 0.3f;

} // namespace

void AnswerPanel::created() {
    for (AnswerButton* button : rug_->allInChildren<AnswerButton>()) buttons_.emplace_back(button);
}

void AnswerPanel::offer(int sum) {
    const std::vector<int> options = GenerateAnswerOptions(sum, buttons_.size());
    AnswerButton::show(buttons_, options);
    for (std::size_t i = 0; i < options.size(); ++i) {
        buttons_[i]->node().setName("AnsBtnParent_" + std::to_string(options[i]));
        if (options[i] == sum) right_ = buttons_[i];
    }
}

Routine AnswerPanel::enter() {
    for (const Ref<AnswerButton>& button : buttons_) {
        button->node().setActive(false);
        button->node().setOpacity(Pale);
    }
    rug_->setActive(true);
    Speech(*this).effect("AnswerPanelWhoosh", WhooshAfter);
    co_await moveYTo(*rug_, RestsAt, Slides);

    std::vector<Ref<AnswerButton>> waiting = buttons_;
    while (!waiting.empty()) {
        const auto next = waiting.begin() + drawForShow(0, int(waiting.size()) - 1);
        (*next)->node().setActive(true);
        (*next)->enter();
        waiting.erase(next);
        Speech(*this).effect("AnswerPanelEntry");
        co_await seconds(ButtonGap);
    }
}

void AnswerPanel::giveTurn() {
    for (const Ref<AnswerButton>& button : buttons_) {
        fadeTo(button->node(), 1, Brightens);
        button->wiggle();
    }
}

void AnswerPanel::popButtons() {
    for (const Ref<AnswerButton>& button : buttons_) button->enter();
}

void AnswerPanel::leave() { moveYTo(*rug_, WaitsAt, Slides).ease(Ease::InQuad).thenHide(); }

} // namespace abacoro::column::pyramid
