// The focus list of a screen whose controls come and go, as those for grown-ups do: it holds whatever can have the
// focus at the moment, and lists scroll to what has it. <KeyboardReachesAll/> on the screen's own node is all it takes.
// Arrows go by place; Tab goes through everything in the order of the template.
#include <algorithm>

#include "core/navigation/StackManager.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "core/navigation/keyboard/SelectScrollObject.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"

namespace abacoro {
namespace {

constexpr float FirstFocusAfter = 0.6f;

// The nearest control of a list above (1) or below (-1). A wide one counts by its edges, or no arrow would meet it.
Node* nextInList(const Node& list, const Node& from, float way) {
    Node* best = nullptr;
    float least = 1e9f;
    for (Focusable* one : list.allInChildren<Focusable>()) {
        const Rect it = one->node().canvasRect();
        const Vec2 to = it.middle() - from.canvasRect().middle();
        const float cost = to.y * way + 2 * std::max(0.f, std::abs(to.x) - it.w / 2);
        if (!one->canFocus() || to.y * way < it.h / 2 || cost >= least) continue;
        least = cost;
        best = &one->node();
    }
    return best;
}

class KeyboardReachesAll : public ExplicitKeyboardNavigation {
protected:
    void started() override {
        ExplicitKeyboardNavigation::started();
        IsListLoaded = true;
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
            // Enter must not press what lies beneath a popup.
            if (const Node* focus = world().input.focus(); focus && focus->isInside(node()) && !isOnTop())
                DeselectSelectable();
            focusSoon();
        });
        world().paused.subscribe(*this, [this](bool isPaused) {
            if (isPaused) return;
            LastSelected = nullptr;
            focusSoon();
        });
        focusSoon();
    }
    void frame() override {
        const Input& input = world().input;
        if (!KeyboardNavigationController::isKeyBoardNavigation || input.strokes().empty() || !isOnTop()) return;
        const Node* before = input.focus();
        gather();
        if (input.wentDown("Tab"))
            step(input.isDown("Shift") ? -1 : 1);
        else if (!moveInList() && !endsAside())
            ExplicitKeyboardNavigation::frame();
        if (input.wentDown("Back")) focusSoon(); // the screen may stay, on another page
        if (input.focus() && input.focus() != before) UIExtensions::ScrollIntoSight(*input.focus());
    }

private:
    bool isOnTop() const { return StackManager::isOnTop(node()); }

    void gather() {
        lstOfExplicitSelectables.clear();
        for (Focusable* one : node().allInChildren<Focusable>())
            if (one->canFocus()) lstOfExplicitSelectables.push_back({&one->node(), &one->node()});
        lstOfDefaultSelectables = lstOfExplicitSelectables;
    }

    // The rows of a list come first: one that has scrolled out of sight may lie beyond the buttons around the list.
    bool moveInList() {
        const Node* now = world().input.focus();
        const ScrollView* list =
            now && now->isShown() && now->isInside(node()) ? now->getInParents<ScrollView>() : nullptr;
        const int way = world().input.wentDown("Up") - world().input.wentDown("Down");
        Node* next = list && way != 0 ? nextInList(list->node(), *now, float(way)) : nullptr;
        if (!next) return false;
        LastSelected = next;
        SelectFirstSelectable();
        return true;
    }

    // Sideways arrows leave a list only for what lies beside the row: not for the closing button far above it.
    bool endsAside() const {
        const Node* now = world().input.focus();
        const ScrollView* list = now && now->isShown() ? now->getInParents<ScrollView>() : nullptr;
        if (!list) return false;
        for (const char* key : {"Left", "Right"}) {
            if (!world().input.wentDown(key)) continue;
            const Node* next = now->need<Focusable>().neighbour(key, &node());
            const float apart = next ? std::abs(next->canvasRect().middle().y - now->canvasRect().middle().y) : 0;
            return next && !next->isInside(list->node()) && apart > now->canvasRect().h / 2;
        }
        return false;
    }

    void step(int by) {
        const auto& all = lstOfExplicitSelectables;
        const auto now = std::ranges::find_if(
            all, [](const Explicit_Selectable& one) { return one.selectableObject == world().input.focus(); });
        if (now != all.end())
            LastSelected = all.begin()[(now - all.begin() + by + std::ssize(all)) % std::ssize(all)].selectableObject;
        SelectFirstSelectable();
    }

    void focusSoon() {
        if (!KeyboardNavigationController::isKeyBoardNavigation) return;
        cancelCalls("focus");
        call("focus", FirstFocusAfter, [this] {
            if (!isOnTop()) return;
            KeyboardNavigationController::updateSendNavigationEventsFlag(false);
            gather();
            SelectFirstSelectable();
            if (const Node* focus = world().input.focus()) UIExtensions::ScrollIntoSight(*focus);
        });
    }
};

const ComponentType<KeyboardReachesAll> type{"KeyboardReachesAll"};

} // namespace
} // namespace abacoro
