/*
 * Covers word problems from the numbers to the typeset story. The first three tests check drawn
 * numbers and answers, the stored level, and the turns of the objects, which live on in Storage
 * between visits. The last two open the real resources, to match catalogue, pictures, texts and
 * recordings with each other and to compare line breaks in several languages. Storage is open for
 * the length of a test and closed after it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include <unistd.h>

#include "Aids.h"
#include "content/locale/LocaleManager.h"
#include "modes/column/wordproblem/StoryBook.h"
#include "modes/column/wordproblem/Typesetting.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/paint/Textures.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/sound/Sound.h"
#include "stage/widgets/Machine.h"

namespace fs = std::filesystem;
using namespace abacoro;
using namespace abacoro::column::wordproblem;

namespace {

// The test framework builds a new fixture for each test, so the folder member is made anew and
// outlives TearDown, which closes the storage in it.
struct WordProblems : testing::Test {
    const OwnFolder folder;
    void SetUp() override { ASSERT_TRUE(Storage::open(folder)); }
    void TearDown() override { Storage::close(); }
};

TEST_F(WordProblems, NumbersFollowLevelAndRangeAndTheAnswerIsOffered) {
    // The rows pin where the rules change: an addition starts from 2 alone at levels 1 and 2, and
    // the chosen range counts only from level 10 on, or from level 8 for subtraction. Even then
    // "1-50" stops at 20. The text "odd" does not pick odd numbers, as both 2 and 10 must occur.
    const struct {
        const Operation& operation;
        int fromLevel, toLevel;
        const char* range;
        int least, most; // of the first number
    } rows[] = {
        {Addition, 1, 2, "1-50", 2, 2},      {Addition, 3, 9, "1-20", 2, 5},      {Addition, 10, 14, "1-5", 2, 10},
        {Addition, 15, 16, "1-5", 2, 5},     {Addition, 15, 16, "1-10", 2, 10},   {Addition, 15, 16, "1-20", 2, 20},
        {Addition, 15, 16, "1-50", 2, 20},   {Addition, 15, 16, "odd", 2, 10},    {Subtraction, 1, 1, "1-50", 4, 4},
        {Subtraction, 2, 2, "1-50", 5, 5},   {Subtraction, 3, 7, "1-5", 4, 7},    {Subtraction, 8, 16, "1-5", 4, 5},
        {Subtraction, 8, 16, "1-10", 4, 10}, {Subtraction, 8, 16, "1-20", 4, 20}, {Subtraction, 8, 16, "1-50", 4, 20},
        {Subtraction, 8, 16, "odd", 2, 10}};
    for (const auto& row : rows)
        for (int level = row.fromLevel; level <= row.toLevel; ++level) {
            SCOPED_TRACE(row.operation.sentences + std::to_string(level) + " at " + row.range);
            world().seed(unsigned(level));
            std::set<int> firsts, rightPlaces;
            for (int i = 0; i < 1500; ++i) {
                const AnswerData question = GenerateAnswerForLevel(row.operation, level, row.range);
                const auto [first, second, answer] = question;
                ASSERT_EQ(answer, row.operation.subtracts ? first - second : first + second);
                // The second number may reach 3 even where the first is held at 2, hence the max.
                // An answer of 0 is allowed, an answer of 1 is not.
                ASSERT_TRUE(second >= 2 && second <= std::max(3, row.most) && answer >= 0 && answer != 1);
                const Offer offer = offerFor(row.operation, question);
                ASSERT_EQ(std::set(offer.begin(), offer.end()).size(), offer.size());
                ASSERT_EQ(std::ranges::count(offer, answer), 1);
                // A wrong answer to a subtraction never exceeds the number it starts from: for 7 -
                // 3 nothing above 7 is offered.
                ASSERT_LE(std::ranges::max(offer), row.operation.subtracts ? first : answer + 20);
                firsts.insert(first);
                rightPlaces.insert(int(std::ranges::find(offer, answer) - offer.begin()));
            }
            EXPECT_EQ(*firsts.begin(), row.least);
            EXPECT_EQ(*firsts.rbegin(), row.most);
            // Over 1500 questions the right answer must have stood in three different places.
            EXPECT_EQ(rightPlaces.size(), 3u);
        }
}

TEST_F(WordProblems, LevelsRiseToTheLastWhateverIsStored) {
    const struct {
        int stored, played, storedThen, next;
    } rows[] = {{1, 1, 2, 2}, {15, 15, 16, 16}, {16, 16, 16, 16}, {-3, 1, 2, 2}, {99, 16, 99, 16}};
    // Entering a level already stores the one after it: 15 is played and 16 is stored. A stored -3
    // is played as 1, while 99 is played as 16 and stays stored as it is.
    for (const auto& row : rows) {
        Storage::set(Addition.levelKey, row.stored);
        EXPECT_EQ(enterLevel(Addition), row.played);
        EXPECT_EQ(Storage::getInt(Addition.levelKey), row.storedThen);
        EXPECT_EQ(stepLevel(Addition, row.played), row.next);
    }
    // The additions above must leave the level of subtraction alone, which still begins at 1.
    EXPECT_EQ(enterLevel(Subtraction), 1);
}

TEST_F(WordProblems, EveryObjectHasItsTurnAcrossVisits) {
    const std::vector<std::string> keys{"panda", "leopard", "bird house", "cat", "dog"};
    const auto visit = [&](const Operation& operation, int level) {
        // A new cycle is built for each visit, so what has been used can be known only from the
        // storage.
        return ObjectCycle(operation, keys).GetNextObject(level);
    };
    // The empty entries between the commas must count as nothing; only the dog has had its turn.
    Storage::set(Subtraction.usedKey, ",,dog,");
    EXPECT_EQ(visit(Subtraction, 2), "cat");
    // Either order will do for these two, since only the set is compared.
    EXPECT_EQ((std::set{visit(Subtraction, 1), visit(Subtraction, 2)}), (std::set<std::string>{"panda", "bird house"}));
    // The cat, the panda and the bird house have followed the stored dog, so a new round begins.
    // The leopard has not come, though it is among the keys: subtraction leaves it out.
    EXPECT_EQ(visit(Subtraction, 1), "dog");
    // The new round starts its list afresh, with the dog as its single entry.
    EXPECT_EQ(Storage::getText(Subtraction.usedKey), "dog");

    std::set<std::string> added;
    for (std::size_t i = 0; i < keys.size(); ++i) added.insert(visit(Addition, 9));
    EXPECT_EQ(added.size(), keys.size());
}

TEST_F(WordProblems, EveryObjectActsAndHasStoriesThatTovikCanRead) {
    ASSERT_TRUE(Resources::open());
    for (const std::string pack : {"mode_wordproblem", "englishsound_en"}) {
        ASSERT_TRUE(Resources::openPack(pack, Resources::folder() + "/../packs/" + pack + ".pack"));
        sounds().open(pack);
    }
    Node& root = world().canvas().addChild("WordProblems");
    LocaleManager& texts = root.add<LocaleManager>();
    Node& hidden = root.addChild("hidden");
    // The screen and the objects are spawned below an inactive node, so none of them is active in
    // the scene.
    hidden.setActive(false);
    const Node* screen = spawn("Templates/UIScreens/WordProblemAdditionMode_GamePlay", hidden);
    ASSERT_TRUE(screen);
    // This refers into the spawned screen, so the root may be destroyed only after the loop.
    const std::vector<ObjectData>& catalogue = screen->getInChildren<StoryBook>()->objectDatabaseList;
    EXPECT_GE(catalogue.size(), 12u);

    for (const ObjectData& object : catalogue) {
        SCOPED_TRACE(object.key);
        const Node* made = spawn(object.objectTemplate, hidden);
        EXPECT_TRUE(made && made->get<Machine>()->length("Action") > 1);
        EXPECT_TRUE(sounds().find(object.objectSound));
        EXPECT_TRUE(pictureSize(object.thing));
        // An object that the operation leaves out ends the inner loop before its first story;
        // other objects need three stories for each operation.
        for (const Operation* operation : {&Addition, &Subtraction})
            for (int number = 1; number <= 3 && object.key != operation->leftOut; ++number) {
                const std::string id = operation->sentences + object.key + "_" + std::to_string(number);
                const auto linesIn = [&](const char* language) {
                    // A missing text becomes an empty one, so it shows up as a wrong number of
                    // lines under its id.
                    return linesOf(texts.GetTextFromIDByLocaleCode(id, language).value_or(""), {20, 2, 0});
                };
                EXPECT_EQ(linesIn("AR").size(), 5u) << id;
                EXPECT_EQ(linesIn("EN").size(), 5u) << id;
                // The English line itself is the name its recording is looked up by. A changed
                // word in the text therefore needs a recording of that name too.
                for (const std::string& line : linesIn("EN"))
                    EXPECT_TRUE(sounds().findIn("englishsound_en", line)) << line;
            }
    }
    root.destroy();
}

TEST_F(WordProblems, ASentenceHasFewEvenLinesAndANumberStaysWithWhatItCounts) {
    ASSERT_TRUE(Resources::open());
    const TextStyle style{.font = {}, .smallest = 22, .largest = 33, .bold = true, .color = {}};
    // A number stays with the words after it by default, as in "20 de pinguini". Behind its things
    // it stays with the word before, as in "pengwini 5", and may then end a line: "Kisha 3". The
    // zero-width spaces in the Thai story are kept in the result.
    const struct {
        const char *story, *set;
        Locale::Numbers numbers = Locale::Numbers::BeforeThings;
    } table[] = {
        {"There are 20 presents on the train. We put in 6 more.\nHow many presents are there now?",
         "There are 20 presents\non the train.\nWe put in 6 more.\nHow many presents\nare there now?"},
        {"Pe gheață sunt 20 de pinguini. Apoi 14 pleacă alunecând.\nCâți pinguini rămân?",
         "Pe gheață sunt\n20 de pinguini.\nApoi 14 pleacă\nalunecând.\nCâți pinguini rămân?"},
        {"Kuna pengwini 5 kwenye barafu. Kisha 3 wanateleza mbali.\nWamebaki pengwini wangapi?",
         "Kuna pengwini 5\nkwenye barafu.\nKisha 3\nwanateleza mbali.\nWamebaki\npengwini wangapi?",
         Locale::Numbers::BehindThings},
        {"มี\u200Bแมว 5 ตัว มา\u200Bอีก 3 ตัว\nมี\u200Bกี่\u200Bตัว", "มี\u200Bแมว 5 ตัว\nมา\u200Bอีก 3 ตัว\nมี\u200Bกี่\u200Bตัว",
         Locale::Numbers::BehindThings},
        {"きに あかい りんごが 5こ、あおい りんごが 3こ あります。\nあわせて なんこ？",
         "きに あかい\nりんごが 5こ、\nあおい りんごが\n3こ あります。\nあわせて なんこ？", Locale::Numbers::Measured},
        {"火车上有20个小朋友，又上来14个。\n现在有几个小朋友？",
         "火车上有20个小朋友，\n又上来14个。\n现在有几个小朋友？"},
        {"Kunamaphengwini angu-5 eqhweni. Kufika amanye angu-3.\nMangaki amaphengwini manje?",
         "Kunamaphengwini\nangu-5 eqhweni.\nKufika\namanye angu-3.\nMangaki\namaphengwini\nmanje?",
         Locale::Numbers::BehindThings},
        {"கடலில் 5 திமிங்கிலங்கள் உள்ளன. மேலும் 3 வருகின்றன.\nஇப்போது எத்தனை திமிங்கிலங்கள்?",
         "கடலில்\n5 திமிங்கிலங்கள்\nஉள்ளன.\nமேலும்\n3 வருகின்றன.\nஇப்போது எத்தனை\nதிமிங்கிலங்கள்?"},
    };
    // The box is the same for each language, so the rows differ only in story and number rule. A
    // new sentence starts a new line even where the one before leaves room.
    for (const auto& row : table) EXPECT_EQ(typeset(row.story, style, {332, 316}, row.numbers).text, row.set);

    const std::string story = table[0].story;
    // Half the height must cost size, but a box far too small still gets the smallest size of 22,
    // not less.
    EXPECT_LT(typeset(story, style, {332, 160}).size, typeset(story, style, {332, 316}).size);
    const std::string both = "The whale sees 20 big boats and 14 little boats.\nHow many boats is that in all?";
    EXPECT_EQ(typeset(both, style, {332, 316}).size, style.largest);
    EXPECT_EQ(typeset(story, style, {40, 40}).size, style.smallest);
}

} // namespace
