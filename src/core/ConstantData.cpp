#include "core/ConstantData.h"

#include <algorithm>
#include <array>
#include <map>

#include "core/ExtentionMenthods.h"
#include "core/GameMode.h"
#include "data/GameDataManager.h"
#include "stage/Device.h"
#include "stage/Storage.h"
#include "stage/Template.h"

namespace abacoro {

namespace {
const ComponentType<ConstantData> type{"ConstantData"};

// The clips of the numbers 0 to 50, spelled as the voice packs spell them.
constexpr std::array<std::string_view, 51> NumberClips{
    "Zero",         "One",          "Two",          "Three",        "Four",        "Five",         "Six",
    "Seven",        "Eight",        "Nine",         "Ten",          "Eleven",      "Twelve",       "Thirteen",
    "Fourteen",     "Fifteen",      "Sixteen",      "Seventeen",    "Eighteen",    "Nineteen",     "Twenty",
    "twenty_one",   "twenty_two",   "twenty_three", "twenty_four",  "twenty_five", "twenty_six",   "twenty_seven",
    "twenty_eight", "twenty_nine",  "thirty",       "thirty_one",   "thirty_two",  "thirty_three", "thirty_four",
    "thirty_five",  "thirty_six",   "thirty_seven", "thirty_eight", "thirty_nine", "fourty",       "fourty_one",
    "fourty_two",   "fourty_three", "fourty_four",  "fourty_five",  "fourty_six",  "fourty_seven", "fourty_eight",
    "fourty_nine",  "fifty"};

const std::map<std::string_view, std::string_view> SignClips{
    {"+", "Plus"},         {"-", "Minus"},         {"=", "equal"},          {"<", "less than"},
    {">", "greater than"}, {"is=", "is equal to"}, {"is<", "is less than"}, {"is>", "is greater than"}};

// The child's switches that have a field of their own.
const std::pair<const char*, bool*> GeneralSwitches[] = {{"isReportGenerate", &ConstantData::isReportGenerate},
                                                         {"isMoreApps", &ConstantData::isMoreApps},
                                                         {"isOurStory", &ConstantData::isOurStory},
                                                         {"isShopIcon", &ConstantData::isShopIcon},
                                                         {"isYouTubebtn", &ConstantData::isYouTubebtn},
                                                         {"isShowModeHint", &ConstantData::isShowModeHint},
                                                         {"isTovikRoom", &ConstantData::isTovikRoom}};

// Whether the hub shows a game, by the name of its setting.
std::map<std::string, bool, std::less<>> modeSwitches{{"isMatchModeVisible", true},
                                                      {"isMinMaxModeVisible", true},
                                                      {"isAddPuzzleModeVisible", true},
                                                      {"isAddExamModeVisible", true},
                                                      {"isAddLearningModeVisible", true},
                                                      {"isSubPuzzleModeVisible", true},
                                                      {"isSubExamModeVisible", true},
                                                      {"isSubLearningModeVisible", true},
                                                      {"isAddPracticeModeVisible", true},
                                                      {"isSubPracticeModeVisible", true},
                                                      {"isDoubleDigitAddModeVisible", true},
                                                      {"isDoubleDigitSubModeVisible", true},
                                                      {"isVendingMachineModeVisible", true},
                                                      {"isCrossMathModeVisible", true},
                                                      {"isFishingModeVisible", true},
                                                      {"isFunSnowModeVisible", true},
                                                      {"isFunCarModeVisible", true},
                                                      {"isDualPlayerModeVisible", true},
                                                      {"isAdditUpModeVisible", true},
                                                      {"isSudokuModeVisible", true},
                                                      {"isAddSubUFOModeVisible", true},
                                                      {"isWordProblemAdditionModeVisible", true},
                                                      {"isCarryForwardAdditionModeVisible", true},
                                                      {"isAdditionPyramidModeVisible", true},
                                                      {"isWordProblemsSubtractionModeVisible", true},
                                                      {"isPuzzleObjectModeVisible", true},
                                                      {"isSubtractionUsingBorrowModeVisible", true},
                                                      {"isBalanceEquationModeVisible", true},
                                                      {"isCompareAdditionModeVisible", true}};
} // namespace

void ConstantData::activated() {
    GameDataManager::OnLoadUser.subscribe(*this, &ConstantData::CheckToggleStatus);
    if (Storage::getInt("AppLaunchFirst") == 0) {
        Storage::set("AppLaunchFirst", 1);
        Storage::set("AppLastOpenedDate", storedDate(std::time(nullptr)));
    }
    const std::string digits = Storage::getText("isGameplayLocalize", isGameplayLocalize ? "True" : "False");
    isGameplayLocalize = digits == "True" || digits == "true" || digits == "TRUE";
}

void ConstantData::CheckToggleStatus() {
    for (const auto& [name, isOn] : GeneralSwitches) *isOn = OnCheckPrefsValue(name);
    for (auto& [name, isOn] : modeSwitches) isOn = OnCheckPrefsValue(name);
    NumberGenerationRange = GameDataManager::GetPrefsValueString("LatsLearnWithSelected", "");
    if (NumberGenerationRange.empty()) NumberGenerationRange = "1-10";
}

void ConstantData::UpdateToggleStatus(std::string_view prefName) {
    const auto found = modeSwitches.find(prefName);
    if (found != modeSwitches.end()) found->second = OnCheckPrefsValue(found->first);
}

bool ConstantData::isModeVisible(std::string_view prefName) {
    const auto found = modeSwitches.find(prefName);
    return found == modeSwitches.end() || found->second;
}

bool ConstantData::SaveToggleData(bool Status, const std::string& PrefsName) {
    GameDataManager::SetPrefsValue(PrefsName, Status ? "0" : "1");
    return Status;
}

bool ConstantData::OnCheckPrefsValue(const std::string& PrefsName) {
    return GameDataManager::GetPrefsValueInt(PrefsName) == 0;
}

std::string ConstantData::GetNumberToStringName(std::string_view number) {
    if (const auto sign = SignClips.find(number); sign != SignClips.end()) return std::string(sign->second);
    const int value = ExtentionMenthods::TryParseInt(number, -1);
    const bool plain = std::to_string(value) == number; // not "05"
    return plain && value >= 0 && value < int(NumberClips.size()) ? std::string(NumberClips[std::size_t(value)]) : "";
}

bool ConstantData::GetRandomBoolean() { return ExtentionMenthods::draw(2) == 0; }

bool ConstantData::ISRunningLowMemory(float requiredSpace) { return requiredSpace > float(Device::number("storage")); }

bool ConstantData::UpdateFunScreenPositionForSpecificModes() {
    return isModeOpen([](const GameMode& mode) { return mode.rewardsInPlace; });
}

} // namespace abacoro
