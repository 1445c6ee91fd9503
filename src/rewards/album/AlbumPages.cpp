#include "rewards/album/AlbumPages.h"

#include <iterator>
#include <sstream>

#include "base/InputController.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/Speech.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {
namespace {
const ComponentType<AlbumPages> type{"AlbumPages"};

constexpr float PageWidth = 820;
constexpr float SwipeBlock = 1, TurnBlock = 0.8f, TurnSeconds = 0.5f;
} // namespace

void AlbumPages::read(const Attributes& attributes) {
    std::istringstream words(attributes.text("rows"));
    const std::vector<int> rows{std::istream_iterator<int>(words), {}};
    const int leaves = attributes.whole("leaves", 1);
    const Vec2 pitch = attributes.pair("pitch");
    const auto fromMiddle = [](int index, int count) { return float(index) - float(count - 1) / 2; };
    for (int leaf = 0; leaf < leaves; ++leaf)
        for (int row = 0; const int things : rows) {
            const float middle = fromMiddle(leaf, leaves) * PageWidth / float(leaves);
            const float y = -fromMiddle(row++, int(rows.size())) * pitch.y;
            for (int i = 0; i < things; ++i) places_.push_back({middle + fromMiddle(i, things) * pitch.x, y});
        }
    leans_ = attributes.yes("lean");
}

void AlbumPages::created() {
    for (const auto& [button, way] : {std::pair{previous.get(), -1}, {next.get(), 1}})
        button->clicked.subscribe(*this, [this, direction = way] {
            if (InputController::canInput()) OnSwipe(direction);
        });
}

void AlbumPages::fill(const Treasure& kind) {
    const std::string name = kind.name;
    strip_ = window_->need("Screen-" + name);
    const std::vector<int> owned = kind.owned();
    for (const int number : owned) {
        Node& thing = strip_->need(name + '-' + std::to_string(number));
        thing.need<Picture>().setGrey(false);
        thing.need<Picture>().tint = {};
        if (leans_) thing.setTurn(leanOf(number));
        thing.toBack();
    }
    if (!owned.empty()) ParticleSpawner::Instance().Spawn("sticker_shine", strip_->child(0));
    layOut();
}

void AlbumPages::layOut() {
    const int each = int(places_.size());
    for (int i = 0; i < strip_->childCount(); ++i)
        strip_->child(i).setAnchored(places_[std::size_t(i % each)] + Vec2{float(i / each) * PageWidth, 0});
    pages_ = (strip_->childCount() + each - 1) / each;
    for (int dot = 0; dot < dots_->childCount(); ++dot) dots_->child(dot).setActive(dot < pages_);
}

void AlbumPages::showFirstPage() {
    page_ = 0;
    stopTweens(*strip_);
    strip_->setAnchored({0, strip_->anchored().y});
    showPageNumber();
}

void AlbumPages::onDrag(const Pointer& pointer) {
    const float way = pointer.position.x - pointer.pressed.x;
    if (hasTurned_ || way == 0 || !InputController::canInput()) return;
    hasTurned_ = true;
    InputController::DisableInputForDelay(SwipeBlock);
    OnSwipe(way < 0 ? 1 : -1);
}

void AlbumPages::OnSwipe(int SwipeDirection) {
    const int page = page_ + SwipeDirection;
    if (page < 0 || page >= pages_) return;
    page_ = page;
    InputController::DisableInputForDelay(TurnBlock);
    Speech(*this).effect("AlbumPage");
    moveXTo(*strip_, -float(page_) * PageWidth, TurnSeconds).ease(Ease::Linear);
    showPageNumber();
}

void AlbumPages::showPageNumber() {
    for (int dot = 0; dot < dots_->childCount(); ++dot) {
        dots_->child(dot).need("Selected").setActive(dot == page_);
        dots_->child(dot).need("Deselected").setActive(dot != page_);
    }
    previous->node().need("imgDisable").setActive(page_ == 0);
    next->node().need("imgDisable").setActive(page_ == pages_ - 1);
}

} // namespace abacoro::rewards
