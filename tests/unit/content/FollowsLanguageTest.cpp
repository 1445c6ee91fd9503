// The device's language, and what fits a template to one, for the pieces that no screen of the app uses.
#include "Aids.h"
#include "content/locale/LocaleManager.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Machine.h"
#include "unit/Logged.h"

using namespace abacoro;

namespace {

struct FollowsLanguage : testing::Test {
    const OwnFolder folder;
    Node& root = world().canvas().addChild("Root");

    void SetUp() override {
        ASSERT_TRUE(Resources::open() && Storage::open(folder));
        ASSERT_TRUE(Resources::openPack("tests", Resources::folder() + "/../tests"));
        root.add<LocaleManager>();
    }
    void TearDown() override {
        root.destroy();
        Storage::close();
        Resources::close();
    }
    const Node& openIn(const char* language) {
        LocaleManager::Instance().ChangeLocale(language);
        Node* made = spawn("Templates/Spare/FollowsLanguage", root);
        pass(1 / 60.f);
        return *made;
    }
};

TEST_F(FollowsLanguage, TheDevicesOwnIsKnownByEveryName) {
    const struct {
        const char *language, *country, *code;
    } table[] = {{"de_AT.UTF-8", "AT", "DE"}, {"zh", "CN", "ZHSI"}, {"zh", "TW", "ZHTR"}, {"zh", "HK", "ZHTR"},
                 {"he", "IL", "IW"},          {"nb", "NO", "NO"},   {"tlh", "", "EN"}};
    for (const auto& row : table) {
        stage::Device::setFact("language", row.language);
        stage::Device::setFact("country", row.country);
        EXPECT_EQ(LocaleManager::Instance().getSystemLanguageCode(), row.code) << row.language << " " << row.country;
    }
}

TEST_F(FollowsLanguage, SizesAndSpaces) {
    stage::Device::setFact("level", "23"); // rows stand apart on old devices only
    const struct {
        const char* language;
        float size;
        Vec2 box, range;
        float lines, rows, height;
        bool isEnglish = false;
    } table[] = {
        {"EN", 30, {300, 60}, {2, 40}, 1.3f, 0, 60, true}, {"DE", 20, {400, 50}, {2, 40}, 1, 25, 70},
        {"HI", 30, {300, 60}, {2, 40}, 1, 25, 90},         {"TA", 30, {300, 60}, {12, 31}, 1, 25, 60},
        {"JA", 30, {300, 60}, {40, 40}, 1.3f, 25, 60},
    };
    for (const auto& row : table) {
        SCOPED_TRACE(row.language);
        const Node& all = openIn(row.language);
        EXPECT_EQ(all.need<Text>("OneSize").style.size, row.size);
        EXPECT_EQ(all.need("OneSize").size(), row.box);
        const TextStyle& range = all.need<Text>("Range").style;
        EXPECT_EQ((Vec2{range.smallest, range.size}), row.range);
        EXPECT_EQ(all.need<Text>("Lines").style.lineSpacing, row.lines);
        EXPECT_EQ(all.need<Arrangement>("Rows").gap.y, row.rows);
        EXPECT_EQ(all.need("Height").size().y, row.height);
        EXPECT_EQ(all.need("Word/EN").isShown(), row.isEnglish);
        EXPECT_EQ(all.need("Word/Other").isShown(), !row.isEnglish);
    }
}

TEST_F(FollowsLanguage, AButtonChangesTheDigits) {
    const Node& all = openIn("HI");
    for (const char* shown : {"3", "३", "3"}) {
        all.need<Button>("Switch").clicked.raise();
        EXPECT_EQ(all.need<Text>("Digit").text(), shown);
    }
}

TEST_F(FollowsLanguage, AMachineBeginsWithOneOfItsVariants) {
    const Node& all = openIn("EN");
    EXPECT_NE(all.need<Machine>("Piece").state(), "Idle");
    EXPECT_NE(all.need<Machine>("Variant").state(), "Idle");
}

} // namespace
