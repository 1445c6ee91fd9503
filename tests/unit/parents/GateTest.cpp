// What the gates ask, and when the panel asks by itself.
#include <set>
#include <sstream>

#include <gtest/gtest.h>
#include <unistd.h>

#include "Aids.h"
#include "base/App.h"
#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleManager.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "data/ConstantData.h"
#include "data/ShopController.h"
#include "parents/ShownEquation.h"
#include "parents/gate/Question.h"
#include "parents/panel/Prompts.h"
#include "stage/base/Probe.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"

using namespace abacoro;
using namespace abacoro::parents;

namespace {

class GateTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(Resources::open() && Storage::open(folder)); }
    void TearDown() override { Storage::close(); }
    static void launch(const char* country, const char* keyboard = "off") {
        Device::setFact("country", country);
        Device::setFact("keyboard", keyboard);
        Node& shop = world().canvas().addChild("Shop");
        shop.add<ShopController>();
        shop.destroy();
        Device::setFact("keyboard", "off");
    }
    const OwnFolder folder;
};

TEST_F(GateTest, EquationsAreRightAndOfAllTheirResults) {
    const std::pair<Kind, std::set<int>> rows[]{{Kind::Addition, {6, 7, 8, 9, 10, 11, 12, 13}},
                                                {Kind::Subtraction, {1, 2, 3, 4, 5, 6, 7, 8}},
                                                {Kind::Multiplication, {6, 8, 10, 12, 15, 20}}};
    std::mt19937 chance;
    for (const auto& [kind, results] : rows) {
        std::set<int> met;
        for (int i = 0; i < 500; ++i) {
            const Question question = drawQuestion(kind, chance);
            int a = 0, b = 0;
            char sign = 0;
            std::istringstream(question.equation) >> a >> sign >> b;
            ASSERT_EQ(question.answer, std::to_string(sign == '+' ? a + b : sign == '-' ? a - b : a * b));
            met.insert(std::stoi(question.answer));
        }
        EXPECT_EQ(met, results);
    }
}

// A child who types at random, and opens the gate again whenever it closes.
TEST_F(GateTest, AThousandTapsSolveNoSum) {
    int timesIn = 0;
    const Registered<GateTarget> behind{{Target::SelectNumber, [&] {
                                             ++timesIn;
                                             closeGate();
                                         }}};
    (*Probe::find("returning"))("");
    startApp(StartAt::MainScene);
    world().seed(1); // whoever plays long enough is lucky once
    std::mt19937 child;
    const auto pass = [](float seconds) {
        for (; seconds > 0; seconds -= 0.05f) world().step(0.05f);
    };
    pass(4);
    for (const Kind kind : {Kind::Addition, Kind::Subtraction, Kind::Multiplication}) {
        choose(kind);
        for (int tap = 0; tap < 1000; ++tap) {
            askGrownUp(Target::SelectNumber);
            const std::string digit = std::to_string(child() % 10);
            world().input.keyDown(digit);
            world().input.keyUp(digit);
            pass(std::uniform_real_distribution(0.2f, 2.f)(child));
        }
        EXPECT_EQ(timesIn, 0) << "kind " << int(kind);
    }
    destroyChildren(world().canvas());
}

TEST_F(GateTest, EveryLanguageHasTenDifferentDigitWords) {
    Node& root = world().canvas().addChild("Languages");
    LocaleManager& languages = root.add<LocaleManager>();
    ASSERT_FALSE(languages.locales.empty());
    for (const Locale& locale : languages.locales) {
        languages.ChangeLocale(locale.languageLocale);
        std::set<std::string> words;
        for (const std::string name : {"Zero", "One", "Two", "Three", "Four", "Five", "Six", "Seven", "Eight", "Nine"})
            if (const auto word = languages.GetTextFromID("txt_digit_" + name)) words.insert(*word);
        EXPECT_EQ(words.size(), 10u) << locale.languageName;
    }
    root.destroy();
}

TEST_F(GateTest, AnEquationRunsAsTheLanguageDoes) {
    Node& root = world().canvas().addChild("Languages");
    LocaleManager& languages = root.add<LocaleManager>();
    root.add<ArabicLanguageController>();
    Text& text = root.addChild("Equation").add<Text>();
    ConstantData::isGameplayLocalize = true;
    for (const auto& [code, fromTheLeft] : {std::pair{"AR", "= ٢ − ١٧"}, {"HI", "१७ − २ ="}, {"EN", "17 − 2 ="}}) {
        languages.ChangeLocale(code);
        showEquation(text, "17 - 2 = ");
        EXPECT_EQ(text.text(), fromTheLeft);
    }
    ConstantData::isGameplayLocalize = false;
    root.destroy();
}

TEST_F(GateTest, RatingsAreAskedForInTheirTurn) {
    const struct {
        const char* country;
        int opening, isDone, isDue;
        Rating rating;
    } rows[]{{"gb", 1, 0, 0, Rating::None},    {"gb", 2, 0, 0, Rating::Stars},   {"gb", 3, 0, 0, Rating::None},
             {"gb", 2, 0, 1, Rating::InStore}, {"gb", 7, 0, 1, Rating::InStore}, {"gb", 2, 1, 1, Rating::None},
             {"in", 2, 1, 1, Rating::Stars},   {"in", 3, 1, 0, Rating::None}};
    for (const auto& row : rows) {
        launch(row.country);
        Storage::set("SettingPanelLaunchCount", row.opening);
        Storage::set("IsReviewFlowCompleted", row.isDone);
        Storage::set("ShouldShowNativeReview", row.isDue);
        EXPECT_EQ(ratingDue(), row.rating) << "row " << &row - rows;
    }
}

TEST_F(GateTest, TheShopHasItsCountryAndTwoBannersInAll) {
    std::string shown;
    for (int number = 1; number <= 40; ++number) {
        launch("us");
        if (shopBannerDue().empty()) continue;
        shown += std::to_string(number) + " " + shopBannerDue() + ", ";
        countShopBanner();
    }
    EXPECT_EQ(shown, "2 ShopScreenBanner1, 12 ShopScreenBanner2, ");
    EXPECT_TRUE(ShopController::IsValidCountryForShop);
    EXPECT_FALSE(ShopController::isOffered()) << "it has no address";
    launch("GB");
    EXPECT_FALSE(ShopController::IsValidCountryForShop);
    launch("GB", "on");
    EXPECT_TRUE(ShopController::IsValidCountryForShop);
}

} // namespace
