#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "rewards/stamps/Stamps.h"
#include "rewards/stickers/Stickers.h"
#include "stage/device/Resources.h"
#include "unit/Logged.h"

using namespace abacoro::rewards;

namespace {

// A section of a child's document.
struct Rows {
    void add(const std::string& number, const std::string& place) {
        all.push_back(document.append_child(kind.row));
        all.back().append_attribute(kind.numberAttribute) = number.c_str();
        all.back().append_attribute(kind.placeAttribute) = place.c_str();
    }
    void add(Placed thing) { add(std::to_string(thing.number), kind.placeName(thing.place)); }
    std::vector<Placed> onShow() const { return kind.onShow(all); }

    const Collection& kind;
    pugi::xml_document document = {};
    std::vector<pugi::xml_node> all = {};
};

TEST(Collection, AChildCanWinEverySticker) {
    Rows rows{Stickers};
    std::set<int> won;
    for (int visit = 0; visit < 200; ++visit) {
        const std::vector<Placed> board = rows.onShow();
        const std::vector<int> offer = stickersOnOffer(board);
        ASSERT_EQ(board.size(), std::min(visit, 13));
        std::set<int> all(offer.begin(), offer.end());
        for (const Placed& stuck : board) all.insert(stuck.number);
        ASSERT_EQ(int(all.size()), Stickers.pictures);
        ASSERT_EQ(int(offer.size() + board.size()), Stickers.pictures);

        const auto leading = std::min<std::ptrdiff_t>(4, std::ranges::count_if(offer, isFinest));
        ASSERT_TRUE(std::all_of(offer.begin(), offer.begin() + leading, isFinest));

        // The first that is new; with a complete collection simply the first, until few of the finest are left.
        const auto fresh = std::ranges::find_if(offer, [&](int number) { return !won.contains(number); });
        const Placed chosen{fresh == offer.end() ? offer.front() : *fresh, visit % 18};
        won.insert(chosen.number);
        rows.add(chosen);
        ASSERT_EQ(rows.onShow().front(), chosen);
    }
    EXPECT_EQ(int(won.size()), Stickers.pictures);
}

TEST(Collection, ThreeDifferentStampsAlwaysFindRoom) {
    Rows rows{Stamps};
    std::set<int> offered;
    for (int visit = 0; visit < 400; ++visit) {
        const std::vector<Placed> page = rows.onShow(), offer = stampsOnOffer(page);
        ASSERT_EQ(page.size(), std::min(visit, 9));
        std::set<int> numbers, places;
        for (const Placed& printed : page) places.insert(printed.place);
        for (const Placed& stamp : offer) {
            numbers.insert(stamp.number);
            places.insert(stamp.place);
        }
        ASSERT_EQ(numbers.size(), 3);
        ASSERT_EQ(places.size(), page.size() + 3);
        offered.merge(numbers);
        rows.add(offer.back());
    }
    EXPECT_EQ(int(offered.size()), Stamps.pictures);
}

TEST(Collection, DamagedRowsAreToldAndTheOthersShown) {
    Rows rows{Stickers};
    rows.add("5", "Block2");
    rows.add("6", "Block18");
    rows.add("owl", "Block3");
    const std::string unknown = std::to_string(Stickers.pictures + 1);
    rows.add(unknown, "Block4");
    rows.add("7", "Block19");
    rows.add("8", "Block2");
    EXPECT_EQ(rows.onShow(), (std::vector<Placed>{{8, 1}, {6, 17}}));
    EXPECT_TRUE(logged({"Block19", unknown, "owl"}));
}

TEST(Collection, EveryNumberHasItsPictures) {
    ASSERT_TRUE(stage::Resources::open());
    const auto expect = [](const std::string& picture) {
        EXPECT_TRUE(stage::Resources::has(picture + ".png")) << picture;
    };
    for (int number = 1; number <= Stickers.pictures; ++number) expect(stickerPicture(number));
    for (int number = 1; number <= Stamps.pictures; ++number) {
        expect(stampPicture(number));
        expect(stampTopPicture(number));
    }
}

} // namespace
