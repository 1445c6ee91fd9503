#include "startup/language/Languages.h"

#include <algorithm>
#include <map>

#include "content/locale/LocalizationExtention.h"
#include "content/locale/ZarifonCore.h"
#include "content/packs/AssetDeliveryController.h"
#include "core/navigation/StackManager.h"
#include "data/ConstantData.h"
#include "data/ShopController.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::startup {
namespace {

constexpr float TickSeconds = 0.3f;
constexpr struct {
    Color main, sub;
} Plain{{0.29f, 0.23f, 0.16f, 1}, {0.5f, 0.43f, 0.34f, 1}}, Selected{{1, 1, 1, 1}, {0.88f, 1, 1, 1}};

} // namespace

// ---- languages

std::string deviceLanguage() { return LocaleManager::Instance().getSystemLanguageCode(); }

std::vector<const Locale*> suggestedLanguages() {
    const std::string country = lowered(ShopController::detectedCountryCode);
    const auto isHere = [&](const LangaugeRegion& region) { return lowered(region.regionId) == country; };
    std::multimap<int, const Locale*> byOrder;
    for (const Locale& locale : LocaleManager::Instance().locales)
        if (const auto here = std::ranges::find_if(locale.regionData, isHere); here != locale.regionData.end())
            byOrder.emplace(here->langaugeOrder, &locale);
    std::vector<const Locale*> suggested;
    for (const auto& [order, locale] : byOrder) suggested.push_back(locale);
    return suggested;
}

void useOwnDigits(bool on) {
    ConstantData::localizeGameplay(on);
    LocaleManager::GameplayLocalization.raise();
}

// ---- texts

std::string textIn(std::string_view code, std::string_view id) {
    LocaleManager& texts = LocaleManager::Instance();
    if (const std::optional<std::string> own = texts.GetTextFromIDByLocaleCode(id, code)) return *own;
    return texts.GetTextFromIDByLocaleCode(id, "EN").value_or("");
}

std::string continueIn(std::string_view code, std::string_view languageId) {
    return TextFormation{"###", textIn(code, languageId)}.fill(textIn(code, "txt_ContinueIn"));
}

void write(Text& text, const std::string& words, std::string_view code) {
    LocalizationExtention::setLanguage(text, Locale::of(code));
    if (LocaleManager::isArabicLang(code))
        text.setLines(ZarifonCore::CorrectWithLineWrapping(words, text, ZarifonCore::LATIN), words);
    else
        text.setText(words);
}

void nameLanguage(Node& button, const std::string& code) {
    write(button.need<Text>("Text_Main"), textIn("EN", "txt_Lang_" + code), code);
    write(button.need<Text>("Text_Sub"), textIn("EN", "txt_Lang_Sub_" + code), "EN");
    if (Node* letter = button.find("Bubble/Letter")) write(letter->need<Text>(), textIn(code, "txt_Letter"), code);
}

void markLanguage(Node& button, bool isSelected) {
    const auto& colors = isSelected ? Selected : Plain;
    button.need<Text>("Text_Main").style.color = colors.main;
    button.need<Text>("Text_Sub").style.color = colors.sub;
    button.need("Selected").setActive(isSelected);
    Node& tick = button.need("Checkbox");
    if (isSelected && !tick.isSwitchedOn()) growIn(tick, TickSeconds);
    tick.setActive(isSelected);
}

// ---- screens

void closeLanguageScreen(Node& screen) {
    if (StackManager::isOnTop(screen)) StackManager::Instance().backFromAnyScreen();
}

// The notice of a failed download has gone only when it is out of sight.
bool isHomeOnTop() {
    const StackManager* screens = StackManager::existing();
    return screens && !screens->isCommonPopup && screens->GetPeekScreenName() == "MainScreen";
}

} // namespace abacoro::startup
