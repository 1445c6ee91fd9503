/*
 * Keeps one tab chosen and shows its page in place of the others. A tap goes through press, which
 * bounces the button and then calls choose; started calls choose directly if the screen has not
 * done so. OnChosen is raised last, so its listeners find the pages already switched.
 */
#include "core/navigation/grownups/TabRow.h"

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/navigation/grownups/Leaving.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {

constexpr float Blocks = 1, Dips = 0.04f, Swells = 0.07f;

struct TabOfPage : Component {
    void read(const Attributes& attributes) override { page = attributes.text("page"); }
    std::string page;
};

const ComponentType<TabOfPage> tabType{"TabOfPage"};
const ComponentType<TabRow> type{"TabRow"};

} // namespace

void TabRow::created() {
    for (TabOfPage* one : node().allInChildren<TabOfPage>()) {
        Node& tab = one->node();
        if (const Node* page = pageOf(tab); page && !LeadsTo::isWorthShowing(*page)) tab.setActive(false);
        tab.need<Button>().clicked.subscribe(*this, [this, &tab] {
            if (openTabAnswers || &tab != chosen_.get()) press(tab, [this, &tab] { choose(tab); });
        });
    }
}

void TabRow::started() {
    for (TabOfPage* one : node().allInChildren<TabOfPage>())
        if (!chosen_ && one->node().isSwitchedOn()) choose(one->node());
}

// Set each frame, so the order follows a change of language while the row is shown.
void TabRow::frame() { row_->reversed = ArabicLanguageController::IsArabicLanguage; }

Node* TabRow::pageOf(const Node& tab) const {
    const std::string& name = tab.need<TabOfPage>().page;
    if (name.empty()) return nullptr;
    Node* const page = node().parent()->findDeep(name);
    return page ? page : &node().parent()->need(name);
}

void TabRow::choose(Node& tab) {
    chosen_ = &tab;
    for (TabOfPage* one : node().allInChildren<TabOfPage>()) {
        const bool isChosen = &one->node() == &tab;
        one->node().need("Selected").setActive(isChosen);
        one->node().need("Unselected").setActive(!isChosen);
        if (Node* page = pageOf(one->node())) page->setActive(isChosen);
    }
    OnChosen.raise(tab);
}

void TabRow::press(Node& button, std::function<void()> then) {
    // Tests and takes the lock in one step. It stays taken until the bounce ends.
    if (!std::exchange(AllowInput, false)) return;
    click();
    InputController::DisableInputForDelay(Blocks);
    // From size 1 the button dips to 0.96, swells to 1.07 by 0.2 s and is back at 1 by about 0.3
    // s, when `then` runs.
    const float size = button.scale().x;
    scaleTo(button, size - Dips, 0.05f).then([&button, size] { scaleTo(button, size + Swells, 0.15f); });
    scaleTo(button, size, 0.1f).delay(0.2f).then([this, then = std::move(then)] {
        // Released before `then`, so that `then` may itself call press.
        AllowInput = true;
        then();
    });
}

} // namespace abacoro
