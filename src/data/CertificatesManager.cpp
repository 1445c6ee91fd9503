#include "data/CertificatesManager.h"

#include <algorithm>
#include <climits>

#include "base/App.h"
#include "base/ExtentionMenthods.h"
#include "data/GameDataManager.h"
#include "stage/device/Device.h"
#include "stage/device/Storage.h"

namespace abacoro {
namespace {

// After the child's data, whose rows it reads.
const Registered<ScenePart> part{manager<CertificatesManager>(ScenePlace::PlayerData + 10, "CertificatesManager")};

constexpr Certificates lstCertificates[] = {
    {1, "Counting 20 Numbers", "certificates_1", 20},
    {2, "Solve the 30 Puzzles (Adding Puzzle)", "certificates_2", 30},
    {3, "Complete 30 Adding Fun task", "certificates_3", 30},
    {4, "Complete 30 Adding Quiz", "certificates_4", 30},
    {5, "Compare 30 Numbers (Compare)", "certificates_5", 30},
    {6, "Solve the 30 Puzzles (Subtracting Puzzle)", "certificates_6", 30},
    {7, "Complete 30 Subtracting Fun task", "certificates_7", 30},
    {8, "Complete 30 Subtracting Quiz", "certificates_8", 30},
    {9, "Solve 2-Digits Addition 30 Times", "certificate_9", 30},
    {10, "Solve 2-Digits Subtraction 30 Times", "certificate_10", 30},
    {11, "Complete 30 Addition Practices", "certificate_11", 30},
    {12, "Complete 30 Subtraction Practices", "certificate_12", 30},
    {13, "Solve 30 Happy Shopping Questions", "certificate_13", 30},
};

// Device keys.
constexpr const char* GameNotice = "isCertificateUnlockPopupShow";
constexpr const char* HubNotice = "isCertificateUnlockMaskPopupShow";
constexpr const char* LastCompleted = "lastUnlockCertificateIndex";
constexpr const char* Sessions = "CertificateInstaShowSessionCount";

pugi::xml_node rowOf(int id) {
    for (const pugi::xml_node row : GameDataManager::getCurrentChildElements())
        if (row.attribute("id").as_int() == id) return row;
    return {};
}

// English in every language: whoever shows the date looks the month up as a text.
std::string thisMonth() { return storedDate(std::time(nullptr), "%B/%Y"); }

} // namespace

const Certificates* CertificatesManager::definitionOf(int id) {
    const auto found =
        std::find_if(std::begin(lstCertificates), std::end(lstCertificates), [&](auto& c) { return c.id == id; });
    return found == std::end(lstCertificates) ? nullptr : found;
}

void CertificatesManager::updateCertificateStauts(int certificateID, std::string_view, bool) {
    const Certificates* const certificate = definitionOf(certificateID);
    if (!certificate || !rowOf(certificateID) || isCertificateUnlock(certificateID)) return;
    const int before = ExtentionMenthods::TryParseInt(getCertificateCompleteCount(certificateID), 0);
    // For trying the notices out, one level is enough.
    const int count =
        Device::isOn("unlock") ? certificate->maxCount : std::clamp(before, 0, certificate->maxCount - 1) + 1;
    const bool complete = count >= certificate->maxCount;
    GameDataManager::updateCertificateDataInStudentData(std::to_string(certificateID), complete ? thisMonth() : "",
                                                        std::to_string(count));
    if (!complete) return;
    Storage::set(GameNotice, 1);
    Storage::set(HubNotice, 1);
    Storage::set(LastCompleted, certificateID);
    GameDataManager::SetPrefsValue("isCertificateOpen", "0");
}

bool CertificatesManager::isCertificateUnlock(int id) const {
    return *rowOf(id).attribute("completeDate").value() != 0;
}

std::string CertificatesManager::CertificateUnlockDate(int id) const {
    return rowOf(id) ? rowOf(id).attribute("completeDate").value() : thisMonth();
}

std::string CertificatesManager::getCertificateCompleteCount(int id) const {
    return rowOf(id).attribute("completeCount").as_string("0");
}

bool CertificatesManager::HasCertificateChildNameEntered() const {
    return !GameDataManager::GetPrefsValueString("CertificateChildName", "").empty();
}

void CertificatesManager::updteSessionCount() {
    Storage::set(Sessions, std::clamp(Storage::getInt(Sessions), 0, INT_MAX - 1) + 1);
}

void CertificatesManager::activated() {
    // A notice that still waits from the last run has to know which certificate it is about.
    if (Storage::getInt(GameNotice) == 0) Storage::set(LastCompleted, -1);
    Storage::set(HubNotice, 0); // in case the last run was killed
}

void CertificatesManager::deactivated() { Storage::set(HubNotice, 0); }

} // namespace abacoro
