#include "rewards/certificates/CertificateScript.h"

#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocalizationExtention.h"
#include "data/CertificatesManager.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "rewards/certificates/CertificatePictures.h"
#include "rewards/certificates/Miniature.h"
#include "stage/forms/Writing.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

const ComponentType<CertificateScript> type{"CertificateScript"};

constexpr float RoomForName = 0.95f; // of the field; letters of another size are not exactly in proportion

std::string trimmed(const std::string& text) {
    const std::size_t first = text.find_first_not_of(' ');
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

} // namespace

CertificateScript* CertificateScript::make(int number, Node& parent) {
    Node* face = spawn("Templates/UIScreens/Certificates/certificate_" + std::to_string(number), parent);
    return face ? &face->need<CertificateScript>() : nullptr;
}

void CertificateScript::read(const Attributes& attributes) { number_ = attributes.whole("number"); }

void CertificateScript::created() {
    largestName_ = name_->style.size;
    InputField->began.subscribe(*this, [this] { hand_->setActive(false); });
    InputField->changed.subscribe(*this, [this](const std::string&) { fitName(); });
    InputField->ended.subscribe(*this, [this](const std::string& typed) { endInput(typed); });
    EditIcon->clicked.subscribe(*this, [this] { InputField->edit(); });
}

void CertificateScript::started() {
    picture_->setImage(CertificatePictures::getSpriteFromDownloadAsset(number_));
    writeTask(*middle_, number_, true);
    writeDate();
    bottom_->node().setActive(!currentLocale().dateStandsAlone);
    InputField->setText(GameDataManager::GetPrefsValueString(keys::NameOnCertificates, ""));
    hand_->setActive(!isForPaper && InputField->text().empty());
    EditIcon->node().setActive(!isForPaper);
    if (isForPaper) placeholder_->setScale(0);
}

// Stored as "March/2026". A month that no table knows is shown as it was stored.
void CertificateScript::writeDate() {
    const LocaleManager& texts = LocaleManager::Instance();
    const std::string stored = CertificatesManager::Instance().CertificateUnlockDate(number_);
    const std::size_t slash = std::min(stored.find('/'), stored.size());
    const std::string month = stored.substr(0, slash), year = slash < stored.size() ? stored.substr(slash + 1) : "";
    const TextFormation ofMonth{"###", texts.GetTextFromID(month).value_or(month)}, ofYear{"@@@", year};
    const std::string order = LocalizationExtention::GetTextFromID("txtCertificateDate");
    LocalizationExtention::setText(*date_, year.empty() ? ofMonth.Value : ofYear.fill(ofMonth.fill(order)));
    ArabicLanguageController::SetTablenamelocalization(*date_, texts.currentLocale->languageLocale);
}

// The field would show only a part of a long name; on a certificate all of it has to stand.
void CertificateScript::fitName() {
    TextStyle largest = name_->style;
    largest.size = largestName_;
    TextBlock ruler;
    ruler.setStyle(largest);
    ruler.setText(Writing::asSeen(InputField->text()), true);
    const float room = name_->node().rect().w * RoomForName;
    name_->style.size = std::floor(largestName_ * room / std::max(room, ruler.needed().x));
}

void CertificateScript::endInput(const std::string& typed) {
    const std::string name = trimmed(typed);
    InputField->setText(name);
    GameDataManager::SetPrefsValue(keys::NameOnCertificates, name);
    nameStored.raise();
}

} // namespace abacoro::rewards
