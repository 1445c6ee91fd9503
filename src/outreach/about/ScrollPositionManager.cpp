// The index beside the story: a dot for each section, and a marker that goes from dot to dot as the story scrolls. A
// tap on a dot scrolls there; a finger on the strip takes the story along.
#include <algorithm>

#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"

namespace abacoro::outreach {
namespace {

constexpr float JumpSeconds = 0.5f, JumpBlocks = 1, SmallHandle = 0.7f, HandleGrowsIn = 0.2f, LeastDotGap = 62;

class ScrollPositionManager : public Component {
protected:
    void created() override {
        scroll_ = &node().parent()->need<ScrollView>("Scroll");
        content_ = &scroll_->node().need("Content");
        for (Button* dot : node().allInChildren<Button>()) {
            dot->clicked.subscribe(*this, [this, index = dots_.size()] { ScrollToSection(index); });
            dots_.push_back({&dot->node()});
        }
    }
    // Measured anew in every frame, so it is right for every shape of the screen.
    void frame() override {
        CalculateAllPositions();
        handle_->setAnchored({0, -scrolled() * length()});
    }
    void onDrag(const Pointer& pointer) override {
        const Rect strip = node().canvasRect();
        if (!jump_.runs()) scrollTo(0.5f - (pointer.position.y - strip.middle().y) / strip.h);
    }

private:
    float length() const { return node().rect().h; }
    float scrolled() const { return 1 - scroll_->position().y; }
    void scrollTo(float part) {
        scroll_->stopMoving();
        scroll_->setPosition({0, 1 - part});
    }

    // The last sections cannot reach the top of a tall view. Their dots keep apart all the same.
    void CalculateAllPositions() {
        const float room = content_->rect().h - scroll_->node().rect().h;
        if (room <= 0) return;
        float most = 1;
        for (int i = int(dots_.size()); i-- > 0;) {
            Dot& dot = dots_[std::size_t(i)];
            const float above = content_->child(0).anchored().y - content_->child(i).anchored().y;
            dot.part = &dot == &dots_.back() ? 1 : std::min(above / room, most);
            dot.node->setAnchored({0, -dot.part * length()});
            most = dot.part - LeastDotGap / length();
        }
    }

    void ScrollToSection(std::size_t index) {
        if (!takesTap(node(), JumpBlocks, usualClick)) return;
        scaleTo(*handle_, SmallHandle, HandleGrowsIn);
        jump_ = valueTo(node(), scrolled(), dots_[index].part, JumpSeconds, [this](float part) { scrollTo(part); });
        jump_.ease(Ease::Linear).then([this] { scaleTo(*handle_, 1, HandleGrowsIn); });
    }

    struct Dot {
        Ref<Node> node;
        float part = 0; // how far the story has scrolled at its section: 0 is the top, 1 the end
    };
    std::vector<Dot> dots_;
    Child<Node> handle_{this, "Handle"};
    Ref<ScrollView> scroll_;
    Ref<Node> content_;
    Tween jump_;
};

const ComponentType<ScrollPositionManager> type{"ScrollPositionManager"};

} // namespace
} // namespace abacoro::outreach
