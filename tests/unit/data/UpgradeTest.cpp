#include <set>

#include "stage/base/Reading.h"
#include "stage/device/Device.h"
#include "unit/data/DataTest.h"

namespace {

// The version that brought each setting; all others have always been there.
const std::pair<int, const char*> Since[] = {
    {18, "isShowModeHint"},
    {28, "isCertificateOpen CertificateChildName"},
    {32, "MatchObjectCounting"},
    {34, "isGameplayLocalize"},
    {36, "isOurStory isShopIcon"},
    {37, "isYouTubebtn"},
    {38, "isDoubleDigitAddModeVisible isDoubleDigitSubModeVisible"},
    {40, "isTovikRoom"},
    {41, "isVendingMachineModeVisible isVendingMachineHelp VendingMachineCompletedQuestion"},
    {44, "isCrossMathModeVisible"},
    {46, "isFishingModeVisible isFishingModeHelp FishingModeCompletedQuestion MatchNumberCompletionCount "
         "MinMaxNumberCompletionCount AddLearningCompletionCount AdditionPuzzleCompletionCount "
         "AddExamNumberCompletionCount SubLearningNumberCompletionCount SubPuzzleNumberCompletionCount "
         "SubExamNumberCompletionCount"},
    {47, "isFunSnowModeVisible isFunSnowModeHelp"},
    {48, "isFunSnowModeCompletionCount isFunSnowModeFunHelp"},
    {49, "isFunCarModeVisible"},
    {50, "isDualPlayerModeVisible DualPlayerDifficulties"},
    {56, "isAdditUpModeVisible"},
    {58, "isSudokuModeVisible"},
    {60, "isAddSubUFOModeVisible"},
    {61, "isWordProblemAdditionModeVisible WordProblemAdditionModeHelp"},
    {62, "isCarryForwardAdditionModeVisible CarryForwardAdditionModeLevelCount"},
    {63, "isWordProblemsSubtractionModeVisible WordProblemSubtractionModeHelp"},
    {64, "isAdditionPyramidModeVisible AdditionPyramidModeLevelCount"},
    {65, "isPuzzleObjectModeVisible"},
    {66, "isSubtractionUsingBorrowModeVisible SubtractionUsingBorrowModeLevelCount"},
    {67, "isBalanceEquationModeVisible BalanceEquationModeLevelCount BalanceEquationModeFirstLevelHelp"},
    {69, "isCompareAdditionModeVisible CompareAdditionModeLevelCount CompareAdditionModeFirstLevelHelp"}};

// A key of the device, what an upgrade gives it, and the first version that keeps its own value.
const struct {
    const char* key;
    int value, keptSince;
} Keys[] = {{"isCertificateAdded", 1, 29},
            {"SettingPanelLaunchCount", 1, 45},
            {"NextAutoStarPopUpLaunchCount", 2, 45},
            {"EventScreenCount", 10, 55},
            {"Sticker_Event", 1, 55},
            {"isBilingModeOpened", 0, 57},
            {"isWordProblemsSubtractionModeOpen", 0, 63},
            {"isSubtractionUsingBorrowModeOpen", 0, 66},
            {"isBalanceEquationModeOpen", 0, 67},
            {"isnewTovikRoomOpened", 0, 68},
            {"ISTovikGardenOpen", 0, 68},
            {"isCompareAdditionModeOpen", 0, 69}};

constexpr int Stickers = 20;

int since(const std::string& setting) {
    for (const auto& [version, names] : Since)
        for (const std::string& name : wordsOf(names))
            if (name == setting) return version;
    return 0;
}
int certificatesOf(int version) { return version < 29 ? 0 : version < 42 ? 5 : 13; }

struct UpgradeTest : DataTest {
    XmlDocument fresh() {
        return XMLParser::ParseXML("DataFiles/Child 1", XMLParser::FileLocation::ApplicationResource);
    }

    // Two children as that version stored them. Every setting is 7, which also hides every game.
    void deviceOf(int version) {
        wipe();
        Storage::open(folder);
        std::string child = "<Old><Prefference>";
        const XmlDocument all = fresh();
        for (const pugi::xml_node setting : all->document_element().child("Prefference"))
            if (const std::string name = setting.name(); since(name) <= version)
                child += "<" + name + " Value='" +
                         (name != "LatsLearnWithSelected" ? "7"
                          : version < 33                  ? "0-20"
                                                          : "1-20") +
                         "'/>";
        child += "</Prefference><Stickers>";
        for (int i = 0; i < Stickers; ++i)
            child += "<sticker name='" + std::to_string(i) + "' x='1.5' parent='Block1'/>";
        child += "</Stickers><Gifts><Toy name='4'/></Gifts><Stamps><Stamp name='a' ImageName='2'/></Stamps>"
                 "<ReportData><MathsData Date='31-01-2019' Equation='1 + 1 = 2'/></ReportData>";
        if (certificatesOf(version) > 0) child += "<CertificateData>";
        for (int id = 1; id <= certificatesOf(version); ++id)
            child += "<Certificate id='" + std::to_string(id) + "' completeDate='May/2019' completeCount='7'/>";
        if (certificatesOf(version) > 0) child += "</CertificateData>";
        for (const char* name : {"Mia.xml", "Ben.xml"}) Storage::writeDocument(name, child + "</Old>");
        Storage::writeDocument("UserData.xml", "<Old><StudentName Name='Ben'/><StudentName Name='Mia'/></Old>");
        Storage::set("CurrentActiveFile", "Mia");
        if (version > 0) Storage::set("CurrentGameVersionCode", version);
        Storage::set("AddLearningCompletionCount", 33);
        for (const auto& key : Keys) Storage::set(key.key, 7);
    }

    std::string expectedValue(pugi::xml_node setting, int version) {
        const std::string name = setting.name();
        if (name == "LatsLearnWithSelected") return "1-20";
        if (since(name) > version)
            return name == "AddLearningCompletionCount" ? "33" : setting.attribute("Value").value();
        // Before 38 each of these groups gains a game that is shown.
        const bool isShownAgain = name == "isMatchModeVisible" || name == "isSubLearningModeVisible";
        return isShownAgain && version >= 38 && version < 49 ? "0" : "7";
    }

    // Reads the file, so that nothing counts that only the loading of a child would add.
    void expectUpToDate(const std::string& name, int version) {
        const XmlDocument document = XMLParser::ParseXML(name, XMLParser::FileLocation::PersistantResource),
                          all = fresh();
        ASSERT_TRUE(document);
        const auto count = [&](const char* path) { return int(document->select_nodes(path).size()); };
        for (const pugi::xml_node setting : all->document_element().child("Prefference"))
            EXPECT_EQ(document->document_element()
                          .child("Prefference")
                          .child(setting.name())
                          .attribute("Value")
                          .as_string("none"),
                      expectedValue(setting, version))
                << setting.name();
        EXPECT_EQ(count("//Prefference/*"), int(all->select_nodes("//Prefference/*").size()));
        EXPECT_EQ(count("//Certificate"), 13);
        EXPECT_EQ(count("//Certificate[@completeDate='May/2019' and @completeCount='7']"), certificatesOf(version));
        EXPECT_EQ(count("//Toy[@name='4'] | //Stamp[@ImageName='2'] | //MathsData[@Date='31-01-2019']"), 3);
        EXPECT_EQ(count("//sticker[@x='1.5']"), Stickers);
        std::set<std::string> slots;
        for (const auto& sticker : document->select_nodes("//sticker"))
            slots.insert(sticker.node().attribute("parent").value());
        EXPECT_EQ(slots.size(), version < 39 ? 18u : 1u);
    }

    void expectUpToDate(int version) {
        for (const char* name : {"Mia.xml", "Ben.xml"}) expectUpToDate(name, version);
        for (const auto& [key, value, keptSince] : Keys)
            EXPECT_EQ(Storage::getInt(key), version < keptSince ? value : 7) << key;
        EXPECT_EQ(Storage::getInt("CurrentGameVersionCode"), 69);
    }
};

TEST_F(UpgradeTest, EveryOldVersionArrivesWithAllItHeld) {
    for (int version = 0; version <= 69 && !HasFailure(); ++version) {
        SCOPED_TRACE("from version " + std::to_string(version));
        deviceOf(version);
        Storage::set("LastOpenedDate", "15.01.2020 17:05:09");
        Storage::set("DisLikeCounter", 1);
        Storage::set("CurrentLaunchCountForInitalHelp", 5); // this launch is counted already
        start();
        expectUpToDate(version);
        EXPECT_EQ(Storage::getText("LastOpenedDate"), version < 69 ? "2020-01-10 17:05:09" : "15.01.2020 17:05:09");
        EXPECT_EQ(Storage::getInt("AutoLaunchStarRatingLaunchCount"), version > 0 && version < 31 ? 12 : 0);
    }
}

TEST_F(UpgradeTest, TheOldestDataArrivesOnceWhereverTheAppIsKilled) {
    if (!canWatchCalls()) GTEST_SKIP() << "ptrace is forbidden here: no kill was tried";
    int call = 0;
    for (bool wasKilled = true; wasKilled && !HasFailure();) {
        SCOPED_TRACE("killed at call " + std::to_string(++call));
        deviceOf(0);
        std::string mia = file("Mia.xml");
        Storage::writeDocument("Mia.xml",
                               mia.replace(mia.find("<stickerHint Value='7'"), 22, "<stickerHint Value='0'"));
        Storage::set("stickerHint", 7);
        Storage::writeDocument("ReportDate.xml",
                               "<Report><MathsData Date='2016-03-04'/><MathsData Date='2016-03-04'/></Report>");
        Storage::close();
        wasKilled = killedAtCall(call, [this] { start(); });
        start();
        expectUpToDate(0);
        EXPECT_EQ(GameDataManager::StudentData->select_nodes("//MathsData[@Date='04-03-2016']").size(), 2u);
        EXPECT_FALSE(Storage::has("stickerHint") || Storage::hasDocument("ReportDate.xml"));
    }
    EXPECT_GT(call, 50);
}

TEST_F(UpgradeTest, DatesAreReadAsTheCountryWritesThem) {
    const struct {
        const char *country, *stored, *after;
    } dates[] = {{"US", "3/4/2016 1:05:09 PM", "04-03-2016"},
                 {"GB", "03/04/2016", "03-04-2016"},
                 {"GB", "3/14/2016", "14-03-2016"},
                 {"US", "03-04-2016", "03-04-2016"},
                 {"DE", "3.4.2016", "03-04-2016"},
                 {"DE", "31.2.2016", "31.2.2016"},
                 {"DE", "yesterday", "yesterday"}};
    const std::string home = Device::fact("country");
    for (const auto& [country, stored, after] : dates) {
        deviceOf(68);
        Device::setFact("country", country);
        Storage::writeDocument("Mia.xml",
                               std::string("<Old><ReportData><MathsData Date='") + stored + "'/></ReportData></Old>");
        EXPECT_STREQ(start().GetMathsdatafromXml().at(0).attribute("Date").value(), after) << country << " " << stored;
    }
    Device::setFact("country", home);
}

} // namespace
