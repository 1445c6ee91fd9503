#include "content/packs/Voice.h"

#include <map>

#include "content/locale/CurrentLanguage.h"
#include "content/packs/AssetDeliveryController.h"
#include "data/Keys.h"
#include "data/XMLParser.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Delivery.h"

namespace abacoro {
namespace {

// Device keys.
constexpr const char* ReadyVoice = "showPopupinmainmenu_"; // and the name of a pack

std::string storedLanguage() { return Storage::getText(keys::Language, "EN"); }

// A table of the app: from one attribute of its rows to another. The first row of a name holds.
std::map<std::string, std::string> table(const char* name, const char* row, const char* from, const char* to) {
    std::map<std::string, std::string> entries;
    const auto location = XMLParser::FileLocation::ApplicationResource;
    if (const XmlDocument document = XMLParser::ParseXML(std::string("DataFiles/") + name, location))
        for (const pugi::xml_node entry : document->document_element().children(row))
            entries.try_emplace(entry.attribute(from).value(), entry.attribute(to).value());
    return entries;
}

} // namespace

const SoundClip* Voice::LoadAudioFromContentPack(std::string_view _audioClip) {
    static const auto renamed = table("SoundsDetails", "SoundFile", "OldName", "NewName");
    if (isEnglish()) return sounds().findIn(englishsound_en, _audioClip);
    std::string clip(_audioClip);
    const std::string language = storedLanguage();
    if (IsNewLanguage(language)) {
        if (const auto row = renamed.find(clip); row != renamed.end() && !row->second.empty()) clip = row->second;
        clip += "_" + lowered(language);
    }
    return sounds().findIn(GetContentPackNameFromCountryCode(language), clip);
}

bool Voice::isEnglish() {
    const std::string pack = GetContentPackNameFromCountryCode(storedLanguage());
    return pack == englishsound_en || !GameAssetManager::GetContentPackForName(pack);
}

// ---- another language

std::string Voice::GetContentPackNameFromCountryCode(std::string_view countryCode) {
    static const auto packs = table("LanguagesBundleNames", "Language", "LangCode", "LangBundleName");
    const auto row = packs.find(uppered(countryCode));
    return row == packs.end() || !Delivery::offers(row->second) ? englishsound_en : row->second;
}

bool Voice::IsNewLanguage(std::string_view langCode) { return !Locale::of(uppered(langCode)).clipsArePlain; }

bool Voice::isThere(std::string_view code) {
    const std::string pack = GetContentPackNameFromCountryCode(code);
    return pack == englishsound_en || GameAssetManager::GetContentPackForName(pack);
}

Routine Voice::fetch(std::string code) {
    if (isThere(code)) co_return;
    AssetDeliveryController& packs = AssetDeliveryController::Instance();
    const std::string pack = GetContentPackNameFromCountryCode(code);
    packs.SetAssetPackForDownload(pack);
    co_await packs.FetchAssetPack(pack);
}

void Voice::speak(const std::string& code) {
    LocaleManager::Instance().ChangeLocale(code);
    remember(currentLanguage());
}

void Voice::remember(const std::string& code) {
    for (const char* key : {keys::Language, "SelectedLanguageForDownload", keys::ChosenLanguage})
        Storage::set(key, code);
    Storage::set(keys::VoicePack, GetContentPackNameFromCountryCode(code));
}

void Voice::begin() {
    // The English voice is a part of the app.
    if (const std::string archive = Delivery::shipped(englishsound_en); !archive.empty())
        GameAssetManager::AddContentPack(englishsound_en, archive);
    else
        log("the content pack englishsound_en is missing: the app does not speak");
    changeOverFromOldVoice();
    const std::string language = storedLanguage();
    if (language == "EN" || Storage::getText(keys::VoicePack).empty())
        speak("EN");
    else if (!isThere(language))
        AssetDeliveryController::Instance().SetAssetPackInQueueForDownload(GetContentPackNameFromCountryCode(language));
}

// ---- the language of the first launch

std::string Voice::FirstLaunchDownloadingBundle() {
    const std::string code = uppered(Storage::getText("FirstLaunchDownloadingBundle"));
    return code.empty() ? "N/A" : code;
}

void Voice::noteFirstLaunchLanguage(const std::string& code) { Storage::set("FirstLaunchDownloadingBundle", code); }

bool Voice::IsLanguageReady() {
    const std::string pack = GetContentPackNameFromCountryCode(FirstLaunchDownloadingBundle());
    return Storage::getText(ReadyVoice + pack) == pack;
}

void Voice::noteReadyLanguage(const std::string& code) {
    const std::string pack = GetContentPackNameFromCountryCode(code);
    Storage::set(ReadyVoice + pack, pack);
}

void Voice::ForgetReadyLanguage() {
    Storage::set(ReadyVoice + GetContentPackNameFromCountryCode(FirstLaunchDownloadingBundle()), "");
}

} // namespace abacoro
