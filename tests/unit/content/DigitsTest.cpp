// Numbers in the digits of each language, and texts that follow it.
#include <gtest/gtest.h>

#include "Aids.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocalizationExtention.h"
#include "data/ConstantData.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/scene/World.h"

using namespace abacoro;

namespace {

struct DigitsTest : testing::Test {
    const OwnFolder folder;
    void SetUp() override {
        ASSERT_TRUE(Resources::open() && Storage::open(folder));
        ConstantData::isGameplayLocalize = true;
        languages = &root.add<LocaleManager>();
    }
    void TearDown() override {
        ConstantData::isGameplayLocalize = false;
        root.destroy();
        Storage::close();
    }
    Node& root = world().canvas().addChild("Digits");
    LocaleManager* languages = nullptr;
};

TEST_F(DigitsTest, EveryLanguageShowsItsOwnAndKeepsThePlainValue) {
    const struct {
        const char *locale, *number, *shown;
    } table[] = {
        {"EN", "12", "12"},   {"AR", "12", "١٢"},     {"FA", "47", "۴۷"},         {"UR", "12", "۱۲"},
        {"HI", "25", "२५"},   {"HI", "3.5", "३.५"},   {"HI", "+", "+"},           {"TH", "100", "๑๐๐"},
        {"ML", "7", "൭"},     {"ML", "10", "൰"},      {"ML", "15", "൰൫"},         {"ML", "20", "൨൰"},
        {"ML", "30", "൩൰"},   {"ML", "47", "൪൰൭"},    {"ML", "100", "൱"},         {"TA", "99", "௯௰௯"},
        {"ZHSI", "12", "12"}, {"BN", "0", "০"},       {"GU", "19", "૧૯"},         {"PA", "8", "੮"},
        {"TE", "64", "౬౪"},   {"KN", "1-10", "೧-೧೦"}, {"TA", "4+7=11", "௪+௭=௰௧"}, {"TA", "250", "250"},
    };
    Text& text = root.addChild("number").add<Text>();
    text.style.size = 40;
    for (const auto& row : table)
        for (int refill = 0; refill < 2; ++refill) {
            languages->ChangeLocale(row.locale);
            text.setText(ArabicLanguageController::NumberConvertToArabic(row.number, row.locale, &text, 5, true));
            EXPECT_EQ(text.text(), row.shown) << row.locale;
            EXPECT_EQ(text.plain(), row.number) << row.locale;
            EXPECT_EQ(ArabicLanguageController::ConvertArabicNumberToEnglishNumber(text.text(), &text), row.number);
            EXPECT_LE(text.block().shownSize(), 45) << "refills add nothing to the size";
        }

    ConstantData::isGameplayLocalize = false;
    for (const char* locale : {"AR", "HI", "TA"}) {
        EXPECT_EQ(ArabicLanguageController::NumberConvertToArabic("12", locale, nullptr, 0, true), "12");
        EXPECT_NE(ArabicLanguageController::NumberConvertToArabic("12", locale, nullptr, 0, false, true), "12");
    }
}

TEST_F(DigitsTest, TheDirectionIsToldOnceWhenItChanges) {
    struct Listener : Component {
        int heard = 0;
        void onChange() { ++heard; }
    };
    root.add<ArabicLanguageController>();
    Listener& listener = root.add<Listener>();
    ArabicLanguageController::LanguageChange.subscribe(listener, &Listener::onChange);
    const struct {
        const char* locale;
        int heard;
    } table[] = {{"FR", 0}, {"FA", 1}, {"UR", 1}, {"IW", 2}, {"XX", 2}, {"ar", 3}, {"EN", 4}};
    for (const auto& row : table) {
        languages->ChangeLocale(row.locale);
        EXPECT_EQ(listener.heard, row.heard) << row.locale;
    }
}

TEST_F(DigitsTest, ATextRunsTheWayOfItsOwnLetters) {
    const struct {
        const char *locale, *written, *shown;
    } table[] = {
        {"UR", "No internet. Ask a grown-up!", "No internet. Ask a grown-up!"},
        {"IW", "Child 1", "Child 1"},
        {"IW", "דנה Mia", "Mia הנד"},
        {"AR", "4 + 7", "7 + 4"},
        {"EN", "4 + 7", "4 + 7"},
        {"EN", "דנה", "הנד"},
        {"EN", "علي", "\uFEF2\uFEE0\uFECB"},
        {"EN", "Delete דנה לוי and all דנה has?", "Delete יול הנד and all הנד has?"},
    };
    Text& text = root.addChild("name").add<Text>();
    text.node().setSize({2000, 60});
    for (const auto& row : table) {
        languages->ChangeLocale(row.locale);
        LocalizationExtention::setText(text, row.written);
        EXPECT_EQ(text.text(), row.shown) << row.locale;
        EXPECT_EQ(text.plain(), row.written) << row.locale;
    }
}

TEST_F(DigitsTest, ASentenceShowsItsNumbersInTheDigitsOfTheLanguage) {
    Text& text = root.addChild("fact").add<Text>();
    text.node().add<LocaleText_Label>().isAboutUs = true;
    LocalizationExtention::setTextWithID(text, "Math_Task_2_Start");
    for (const auto& [code, shown] : {std::pair{"HI", "३०"}, {"AR", "٣٠"}, {"FR", "30"}}) {
        languages->ChangeLocale(code);
        EXPECT_NE(text.text().find(shown), std::string::npos) << text.text();
        EXPECT_NE(text.plain().find("30"), std::string::npos) << text.plain();
    }
    ConstantData::isGameplayLocalize = false;
    languages->ChangeLocale("AR");
    EXPECT_NE(text.text().find("30"), std::string::npos) << "the child plays with Western digits";
}

TEST_F(DigitsTest, TextsFollowTheLanguageHiddenOrCopied) {
    Node& node = root.addChild("question");
    Text& text = node.add<Text>();
    node.setSize({900, 60});
    LocalizationExtention::setFormattedTextWithID(text, "txtDeleteProfileConfirm", {"###", "Mia"});
    EXPECT_EQ(text.plain(), "Delete Mia and everything Mia has collected?");
    LocalizationExtention::setTextWithID(text, "txt_no_such_text");
    EXPECT_EQ(LocalizationExtention::GetTextID(text), "txtDeleteProfileConfirm") << "an unknown name changes nothing";

    Text& copy = *node.copy(root).get<Text>();
    node.setActive(false);
    languages->ChangeLocale("FR");
    EXPECT_EQ(copy.plain(), "Supprimer Mia et tout ce qu’a gagné Mia\u00A0?");
    node.setActive(true);
    EXPECT_EQ(text.plain(), copy.plain());

    // What the code writes stays, until the language changes.
    text.setText("Mia");
    node.setActive(false);
    node.setActive(true);
    EXPECT_EQ(text.plain(), "Mia");
    copy.node().get<LocaleText_Label>()->setOn(false);
    languages->ChangeLocale("EN");
    EXPECT_EQ(text.plain(), "Delete Mia and everything Mia has collected?");
    EXPECT_EQ(copy.plain(), "Supprimer Mia et tout ce qu’a gagné Mia\u00A0?")
        << "switched off, it leaves the text alone";
}

} // namespace
