#include "data/GameDataManager.h"

#include <algorithm>
#include <charconv>
#include <cwctype>
#include <locale.h>

#include "base/App.h"
#include "base/ExtentionMenthods.h"
#include "data/ConstantData.h"
#include "data/Documents.h"
#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/device/Storage.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{manager<GameDataManager>(ScenePlace::PlayerData, "GameDataManager")};

using Location = XMLParser::FileLocation;
constexpr const char* FirstChild = "Child 1"; // also the template for every new child
constexpr const char* Index = "UserData";
constexpr const char* CurrentChild = "CurrentActiveFile"; // device key
constexpr std::size_t MostRowsOfAGroup = 40;
constexpr int LastSimpleSystem = 23; // up to this level of its interfaces the system lacks videos and the review sheet

// Set on the first start: these games count as opened, so that the hub does not call every one of them new.
constexpr const char* OpenedModes[] = {"isVenderMachineOpen",
                                       "isCrossMathOpen",
                                       "isFishingModeOpen",
                                       "isDolphinUpdatedopen",
                                       "isBilingModeOpened",
                                       "isFunSnowModeOpen",
                                       "isFunSnowModeOpenUpdate",
                                       "isCarModeopen",
                                       "isDualPlayerOpen",
                                       "isAddItUpModeOpen",
                                       "isSudokuModeOpen",
                                       "isAddSubUFOModeOpen",
                                       "isWordProblemAdditionModeOpen",
                                       "isCarryForwardAdditionModeOpen",
                                       "isSubtractionUsingBorrowModeOpen",
                                       "isAdditionPyramidModeOpen",
                                       "isBalanceEquationModeOpen",
                                       "isCompareAdditionModeOpen",
                                       "isWordProblemsSubtractionModeOpen",
                                       "isPuzzleModeOpen"};

std::string currentChild() {
    const std::string name = Storage::getText(CurrentChild, FirstChild);
    return GameDataManager::isNameAllowed(name) ? name : FirstChild;
}

pugi::xml_node section(const char* name) {
    return GameDataManager::StudentData ? GameDataManager::StudentData->document_element().child(name)
                                        : pugi::xml_node();
}

void set(pugi::xml_node row, const char* attribute, const std::string& value) {
    pugi::xml_attribute found = row.attribute(attribute);
    if (!found) found = row.append_attribute(attribute);
    found.set_value(value.c_str());
}

// What the app has learned to store since this document was made.
void addWhatIsMissing(pugi::xml_node child) {
    const XmlDocument fresh = templateOf(FirstChild);
    if (!fresh) return;
    bool changed = false;
    const auto add = [&](pugi::xml_node parent, pugi::xml_node what) {
        parent.append_copy(what);
        changed = true;
    };
    for (const pugi::xml_node wanted : fresh->document_element()) {
        const pugi::xml_node there = child.child(wanted.name());
        if (!there) {
            add(child, wanted);
            continue;
        }
        for (const pugi::xml_node row : wanted) {
            const pugi::xml_attribute id = row.attribute("id");
            const bool known =
                id ? bool(there.find_child_by_attribute(row.name(), "id", id.value())) : bool(there.child(row.name()));
            if (!known) add(there, row);
        }
    }
    if (changed) GameDataManager::SaveStudentData();
}

// Letters of every script in lower case.
std::wstring lower(const std::string& text) {
    static const locale_t everyScript = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::wstring result = pugi::as_wide(text);
    for (wchar_t& letter : result) letter = static_cast<wchar_t>(towlower_l(static_cast<wint_t>(letter), everyScript));
    return result;
}

std::string decimal(float number) {
    char text[32];
    return std::string(text, std::to_chars(text, text + sizeof text, number).ptr);
}

} // namespace

// ---- settings

int GameDataManager::GetPrefsValueInt(const std::string& PrefsName) {
    constexpr int Most = 1'000'000'000; // whatever a document says, there is room to count on
    return std::clamp(ExtentionMenthods::TryParseInt(GetPrefsValueString(PrefsName, "0"), 0), -Most, Most);
}

std::string GameDataManager::GetPrefsValueString(const std::string& PrefsName, const std::string& Default) {
    const pugi::xml_node setting = section("Prefference").child(PrefsName.c_str());
    return setting ? setting.attribute("Value").value() : Default;
}

void GameDataManager::SetPrefsValue(const std::string& PrefsName, const std::string& Value) {
    if (!StudentData) return;
    const pugi::xml_node setting = section("Prefference").child(PrefsName.c_str());
    if (!setting) return logOnce("DataFiles/Child 1.xml has no setting \"" + PrefsName + "\": it is not stored");
    set(setting, "Value", Value);
    SaveStudentData();
}

// ---- prizes

void GameDataManager::AddStickersIntoXml(const std::string& matchvalue, float x, float y,
                                         const std::string& Tagretname) {
    const pugi::xml_node row = section("Stickers").append_child("sticker");
    if (!row) return;
    set(row, "name", Tagretname);
    set(row, "x", decimal(x));
    set(row, "y", decimal(y));
    set(row, "parent", matchvalue);
    SaveStudentData();
}

void GameDataManager::AddGiftsIntoXml(const std::string& Toyname) {
    const pugi::xml_node row = section("Gifts").append_child("Toy");
    if (!row) return;
    set(row, "name", Toyname);
    SaveStudentData();
}

void GameDataManager::AddStampIntoXml(const std::string& ImageName, const std::string& SelectedStampObjectName) {
    const pugi::xml_node row = section("Stamps").append_child("Stamp");
    if (!row) return;
    set(row, "name", SelectedStampObjectName);
    set(row, "ImageName", ImageName);
    SaveStudentData();
    SetPrefsValue("StampHelp", "1");
}

std::vector<pugi::xml_node> GameDataManager::GetToyArrayData(const char* Element, const char* ElementChild) {
    const auto rows = section(Element).children(ElementChild);
    return {rows.begin(), rows.end()};
}

int GameDataManager::GetElementCount(const char* EleName) {
    const auto rows = section(EleName).children();
    return static_cast<int>(std::distance(rows.begin(), rows.end()));
}

// ---- report card

void GameDataManager::OnWriteReportData(const std::string& Equation, const std::string& ModeName, int Retry,
                                        const std::string& SubMode) {
    pugi::xml_node report = section("ReportData");
    if (!ConstantData::isReportGenerate || !report) return;
    const pugi::xml_node row = report.append_child("MathsData");
    const std::time_t now = std::time(nullptr);
    set(row, "Date", storedDate(now, "%d-%m-%Y"));
    set(row, "time", storedDate(now, "%I:%M:%S %p"));
    set(row, "Equation", Equation);
    set(row, "ModeName", ModeName);
    set(row, "Retry", std::to_string(Retry));
    set(row, "SubModeName", SubMode);
    for (const char* group : {"Add", "Sub"})
        for (auto rows = XmlQueryForGetReport(group); rows.size() > MostRowsOfAGroup; rows.erase(rows.begin()))
            report.remove_child(rows.front());
    SaveStudentData();
}

std::vector<pugi::xml_node> GameDataManager::XmlQueryForGetReport(std::string_view TypeOfselection) {
    auto rows = GetMathsdatafromXml();
    std::erase_if(rows, [&](pugi::xml_node row) { return row.attribute("SubModeName").value() != TypeOfselection; });
    return rows;
}

std::vector<pugi::xml_node> GameDataManager::GetMathsdatafromXml() {
    return GetToyArrayData("ReportData", "MathsData");
}

void GameDataManager::DeleteReportCardData() {
    pugi::xml_node report = section("ReportData");
    if (!report) return;
    while (report.remove_child("Puzzle")) {
    }
    SaveStudentData();
}

// ---- certificates

std::vector<pugi::xml_node> GameDataManager::getCurrentChildElements() {
    return GetToyArrayData("CertificateData", "Certificate");
}

void GameDataManager::updateCertificateDataInStudentData(std::string_view id, const std::string& completeDate,
                                                         const std::string& completeCount) {
    const pugi::xml_node row =
        section("CertificateData").find_child([&](pugi::xml_node r) { return r.attribute("id").value() == id; });
    if (!row) return;
    set(row, "completeDate", completeDate);
    set(row, "completeCount", completeCount);
    SaveStudentData();
}

// ---- the children

bool GameDataManager::isNameAllowed(std::string_view name) {
    constexpr std::size_t MostBytes = 200; // file systems allow 255, endings included
    const auto forbidden = [](char c) {
        return static_cast<unsigned char>(c) < ' ' || c == 127 || c == '/' || c == '\\';
    };
    if (name.empty() || name.size() > MostBytes || name == "." || name == "..") return false;
    if (std::any_of(name.begin(), name.end(), forbidden)) return false;
    const std::wstring plain = lower(std::string(name));
    return plain != L"userdata" && plain != L"reportdate";
}

void GameDataManager::LoadCurrentStudentData() {
    StudentData = openDocument(currentChild(), FirstChild);
    if (!StudentData) {
        // The file is gone: the first child plays, with a new document if it has none either.
        Storage::set(CurrentChild, FirstChild);
        StudentData = openDocument(FirstChild, FirstChild);
        if (!StudentData) StudentData = makeDocument(FirstChild, FirstChild);
    }
    if (StudentData) {
        addWhatIsMissing(StudentData->document_element());
        call("OnFireLoadUserEvent", 0.1f, [] { OnLoadUser.raise(); });
    }
}

std::string GameDataManager::currentFile() { return fileInUse(currentChild()); }

void GameDataManager::SaveStudentData() {
    if (StudentData) XMLParser::SaveXML(*StudentData, currentFile());
}

void GameDataManager::SaveUserData() {
    if (xDocUserData) XMLParser::SaveXML(*xDocUserData, fileInUse(Index));
}

std::vector<std::string> GameDataManager::LoadCreatedUserDataFromAddUser() const {
    std::vector<std::string> names;
    if (xDocUserData)
        for (const auto& entry : xDocUserData->select_nodes("//StudentName"))
            names.emplace_back(entry.node().attribute("Name").value());
    return names;
}

bool GameDataManager::IsStudentAddAlready(const std::string& EnterName) const {
    const auto names = LoadCreatedUserDataFromAddUser();
    return std::any_of(names.begin(), names.end(), [&](auto& name) { return lower(name) == lower(EnterName); });
}

void GameDataManager::OnAddNewUser(const std::string& StudentName, bool IsCurrentActive) {
    if (!xDocUserData || !isNameAllowed(StudentName)) return;
    const pugi::xml_node entry = xDocUserData->document_element().append_child("StudentName");
    set(entry, "Name", StudentName);
    set(entry, "IsActive", IsCurrentActive ? "true" : "false");
    ToSetBoolValuesOfUsers();
}

void GameDataManager::ToSetBoolValuesOfUsers() {
    if (!xDocUserData) return;
    const std::string current = Storage::getText(CurrentChild, FirstChild);
    for (const auto& entry : xDocUserData->select_nodes("//StudentName"))
        set(entry.node(), "IsActive", entry.node().attribute("Name").value() == current ? "true" : "false");
    SaveUserData();
}

// ---- the device

bool GameDataManager::IsRateUsFlowEnable() const {
    return Device::number("level") > LastSimpleSystem && !Device::isOn("car");
}
bool GameDataManager::IsNativeShareEnable() const { return !Device::isOn("car"); }
bool GameDataManager::IsPrintFeatureEnable() const { return !Device::isOn("car") && !Device::isOn("keyboard"); }

// ---- start and end

void GameDataManager::activated() {
    const bool firstStart = !Storage::has(CurrentChild);
    if (firstStart) UpdateNewTagPrefrenceForNewUser();
    // 1: the child had to be made on this start, 2: it was there before.
    const std::string child = currentChild();
    const bool exists = XMLParser::fileExists(child + ".xml", Location::PersistantResource);
    if (Storage::getInt("isCurrentUserNew") == 0) {
        if (exists) Storage::set("MoreAppParentClicked", 0);
        Storage::set("isCurrentUserNew", exists ? 2 : 1);
    }
    if (!exists && !openDocument(child, FirstChild)) makeDocument(child, FirstChild);
    Storage::set(CurrentChild, child);
    LoadCurrentStudentData();
    loadIndex();
    SetPatchDateAfterLoadUserData();
    const int modern = Device::number("level") > LastSimpleSystem;
    Storage::set("IsAndroidVersionAboveSix", modern);
    Storage::set("IsDeviceSupportVideo", modern);
    world().quitting.subscribe(*this, [] { Storage::set("LastOpenedDate", storedDate(std::time(nullptr))); });
}

void GameDataManager::UpdateNewTagPrefrenceForNewUser() {
    Storage::set("CurrentGameVersionCode", CurrentGameVersionCode);
    Storage::set("IsMergeLangBundlePatchCompleted", "1");
    Storage::set("EventScreenCount", 10);
    Storage::set("Sticker_Event", 1);
    for (const char* mode : OpenedModes) Storage::set(mode, 1);
}

// Never replaces an index that can be read. Where it had to be mended or made anew, the children whose documents are
// there come back.
void GameDataManager::loadIndex() {
    bool mended = false;
    xDocUserData = openDocument(Index, Index, &mended);
    if (!xDocUserData) xDocUserData = makeDocument(Index, Index);
    if (mended)
        for (std::string name : Storage::documents(".xml")) {
            name.resize(name.size() - std::string_view(".xml").size());
            if (isNameAllowed(name) && !IsStudentAddAlready(name)) OnAddNewUser(name, false);
        }
    if (!IsStudentAddAlready(currentChild())) OnAddNewUser(currentChild(), true);
}

void GameDataManager::SetPatchDateAfterLoadUserData() {
    getLastVersionCode = Storage::getInt("CurrentGameVersionCode");
    Storage::set("CurrentGameVersionCode", CurrentGameVersionCode);
}

} // namespace abacoro
