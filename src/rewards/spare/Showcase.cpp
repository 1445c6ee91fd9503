// A plainer album: only what the child owns, oldest first, in one list that scrolls. No button leads here.
#include <algorithm>

#include "base/Nodes.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "rewards/Treasures.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {
namespace {

constexpr int OnAPage = 15;
constexpr float TabBlock = 0.2f, UnderTheFinger = 1.1f;

// The touched item grows to 1.1 of its size and goes back when the pointer leaves.
class ShowcaseItem : public Component {
public:
    void onEnter(const Pointer&) override { node().setScale(UnderTheFinger); }
    void onExit(const Pointer&) override { node().setScale(1); }
};

// load() rebuilds both lists from scratch for one kind; after that markPage() only reads the
// scroll position and switches the marks.
class Showcase : public Component {
protected:
    void created() override {
        for (const Treasure& kind : Treasures)
            onTap(tabOf(kind).need<Button>(), {.blocks = TabBlock}, [this, &kind] { load(kind); });
        closeAtTap(*back_);
        scroll_->changed.subscribe(*this, [this](Vec2) { markPage(); });
    }
    void started() override {
        // Opens the first kind of which the child owns something; with nothing owned no tab is
        // loaded.
        for (const Treasure& kind : Treasures)
            if (!kind.owned().empty()) return load(kind);
    }

private:
    Node& tabOf(const Treasure& kind) const { return tabs_->need(std::string("btn-") + kind.name); }

    void load(const Treasure& kind) {
        for (const Treasure& one : Treasures) {
            tabOf(one).need("Face/DeselectedBtn").setActive(&one != &kind);
            trigger(tabOf(one), &one == &kind ? "Selected" : "Resting");
        }
        // markPage counts the children of paging_, so marks of the kind before must not remain.
        for (Node* old : {items_.get(), paging_.get()}) destroyChildren(*old);
        for (int count = 0; const int number : kind.owned()) {
            add("StickerTemplate", *items_, std::to_string(number)).need<Picture>().setImage(kind.picture(number));
            // A mark for items 1, 16, 31 and so on: count is then 0, 15, 30 and, once raised,
            // names them 0, 1, 2. Sixteen items get two marks.
            if (count++ % OnAPage == 0)
                add("PagingCountBtn", *paging_, "PagingCountBtn" + std::to_string(count / OnAPage));
        }
        empty_->setActive(kind.owned().empty());
        scroll_->stopMoving();
        scroll_->setPosition({0, 1});
        // Called directly as well, so the marks are right even if the position did not change.
        markPage();
    }

    Node& add(const char* sample, Node& parent, std::string name) {
        Node& made = node().need(sample).copy(parent);
        made.setName(std::move(name));
        made.setActive(true);
        return made;
    }

    void markPage() {
        const int pages = paging_->childCount();
        // A y of 1 is the top. With 3 pages, 0.5 gives int(1.5), the second page; 0 gives 3, which
        // is held to the last, 2. Without pages it comes to -1 and the loop does nothing.
        const int page = std::min(int((1 - scroll_->position().y) * float(pages)), pages - 1);
        for (int i = 0; i < pages; ++i) {
            paging_->child(i).need("Paging-Enable").setActive(i == page);
            paging_->child(i).need("Paging-Disable").setActive(i != page);
        }
    }

    Child<Node> tabs_{this, "Showcase_Content/Tabs"};
    Child<ScrollView> scroll_{this, "Showcase_Content/BackGround/Scroll"};
    Child<Node> items_{this, "Showcase_Content/BackGround/Scroll/Content"};
    Child<Node> paging_{this, "Showcase_Content/BackGround/Paging-Panel"};
    Child<Node> empty_{this, "Showcase_Content/BackGround/Empty"};
    Child<Button> back_{this, "Showcase_Content/btnBack"};
};

const ComponentType<Showcase> type{"Showcase"};
const ComponentType<ShowcaseItem> itemType{"ShowcaseItem"};

} // namespace
} // namespace abacoro::rewards
