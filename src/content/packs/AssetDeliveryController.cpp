#include "content/packs/AssetDeliveryController.h"

#include <algorithm>
#include <map>
#include <vector>

#include "base/App.h"
#include "base/Lists.h"
#include "content/locale/LocaleManager.h"
#include "data/XMLParser.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Delivery.h"
#include "stage/device/Storage.h"
#include "stage/sound/Sound.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{manager<AssetDeliveryController>(ScenePlace::Packs, "AssetDeliveryController")};

using Status = AssetDeliveryController::AssetPackInfoStatus;
constexpr float SizeSeconds = 8;   // the service has this long to say how large a pack is,
constexpr float StallSeconds = 20; // and a fetch this long to bring anything more
constexpr const char* SpeechPack = "speechfounder";
constexpr const char* BannerPack = "moreappsbanner";

// Device keys.
constexpr const char* CurrentVoice = "OtherLanguageName";
constexpr const char* CurrentLocale = "currentLocaleCode";
constexpr const char* AskedLocale = "SelectedLanguageForDownload";
constexpr const char* NextLocale = "GameLanguageAfterDownload";
constexpr const char* ReadyVoice = "showPopupinmainmenu_"; // and the name of a pack

// How often each pack could not be had; whoever waits compares it with the number at the beginning.
std::map<std::string, int> failures;
std::string currentVoice = AssetDeliveryController::englishsound_en; // speaks until another one is there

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

// The pack on its way. Everything it has asked for ends with it.
struct AssetDeliveryController::Tracker {
    explicit Tracker(const std::string& pack) : name(pack), size(pack) {}
    std::string name;
    PackSize size;
    std::unique_ptr<PackFetch> fetch;
    std::unique_ptr<MobileDataQuestion> question;
    float waited = 0;
};

AssetDeliveryController::AssetDeliveryController() = default;
AssetDeliveryController::~AssetDeliveryController() = default;

// ---- packs

void AssetDeliveryController::SetAssetPackInQueueForDownload(const std::string& assetPackName) {
    auto& queue = lstAssetPackDownloadQueue;
    if (!isOpen(assetPackName) && !has(queue, assetPackName)) queue.push_back(assetPackName);
}

void AssetDeliveryController::SetAssetPackForDownload(const std::string& assetPackName) {
    std::erase(lstAssetPackDownloadQueue, assetPackName);
    lstAssetPackDownloadQueue.push_front(assetPackName);
    begin(assetPackName);
}

void AssetDeliveryController::CancelAssetPack(const std::string& assetPackName) {
    if (std::erase(lstAssetPackDownloadQueue, assetPackName) == 0) return;
    if (tracker_ && tracker_->name == assetPackName) tracker_.reset();
    ++failures[assetPackName];
}

Routine AssetDeliveryController::FetchAssetPack(std::string assetPackName) {
    const int before = failures[assetPackName];
    SetAssetPackInQueueForDownload(assetPackName);
    co_await until([&] { return isOpen(assetPackName) || failures[assetPackName] != before; });
}

void AssetDeliveryController::begin(const std::string& pack) {
    tracker_ = std::make_unique<Tracker>(pack);
    AssetDeliveryError = false;
    infoStatus = Status::PACKSTATUS_PENDING;
    downloadingProgress = 0;
}

void AssetDeliveryController::frame() {
    if (!tracker_ && !lstAssetPackDownloadQueue.empty()) begin(lstAssetPackDownloadQueue.front());
    if (!tracker_) return;
    infoStatus = follow(world().clock.frame);
    if (infoStatus != Status::PACKSTATUS_READY && infoStatus != Status::PACKSTATUS_ERROR) return;
    AssetDeliveryError = infoStatus == Status::PACKSTATUS_ERROR;
    if (AssetDeliveryError) ++failures[tracker_->name];
    std::erase(lstAssetPackDownloadQueue, tracker_->name);
    tracker_.reset();
}

// What becomes of the pack in hand in this frame.
AssetDeliveryController::AssetPackInfoStatus AssetDeliveryController::follow(float seconds) {
    Tracker& pack = *tracker_;
    pack.waited += seconds;
    if (!pack.fetch) {
        if (isOpen(pack.name)) return Status::PACKSTATUS_READY;
        if (!Delivery::stored(pack.name).empty()) return openStored();
        pack.size.step();
        if (pack.size.state == PackSize::State::Failed || pack.waited >= SizeSeconds) {
            log("the size of the content pack " + pack.name + " is not known");
            return Status::PACKSTATUS_ERROR;
        }
        if (pack.size.state == PackSize::State::Asked) return Status::PACKSTATUS_PENDING;
        pack.fetch = std::make_unique<PackFetch>(pack.name);
        pack.waited = 0;
    }
    if (pack.question) {
        pack.question->step(seconds);
        if (pack.question->answer == MobileDataQuestion::Answer::Open) return Status::PACKSTATUS_NEEDS_PERMISSION;
        if (pack.question->answer == MobileDataQuestion::Answer::No) return Status::PACKSTATUS_ERROR;
        pack.fetch->useMobileData();
        pack.question.reset();
        pack.waited = 0;
    }
    const float before = pack.fetch->progress;
    pack.fetch->step(seconds);
    if (pack.fetch->progress > before) pack.waited = 0;
    downloadingProgress = pack.fetch->progress * 100;
    switch (pack.fetch->state) {
    case PackFetch::State::Stored:
        return openStored();
    case PackFetch::State::Failed:
        return Status::PACKSTATUS_ERROR;
    case PackFetch::State::WaitingForWifi:
        pack.question = std::make_unique<MobileDataQuestion>();
        return Status::PACKSTATUS_NEEDS_PERMISSION;
    default:
        break;
    }
    // One that gets no further would keep all others waiting.
    if (pack.waited >= StallSeconds) {
        log("the content pack " + pack.name + " does not arrive");
        return Status::PACKSTATUS_ERROR;
    }
    return Status::PACKSTATUS_DOWNLOADING;
}

AssetDeliveryController::AssetPackInfoStatus AssetDeliveryController::openStored() {
    return GameAssetManager::OpenStoredPack(tracker_->name) ? Status::PACKSTATUS_READY : Status::PACKSTATUS_ERROR;
}

// ---- the banners of other apps

Routine AssetDeliveryController::LoadBannerBundle() {
    if (!isOpen(BannerPack)) co_await FetchAssetPack(BannerPack);
    OnBannerBundleDownloadStatus.raise(isOpen(BannerPack));
}

std::string AssetDeliveryController::GetContentPackImageForBanner(std::string_view BannerName) {
    const ContentPack* banners = GameAssetManager::GetContentPackForName(BannerPack);
    const std::string file = banners ? banners->path(std::string(BannerName) + ".png") : "";
    return file.substr(0, file.rfind('.'));
}

// ---- the voice

const SoundClip* AssetDeliveryController::LoadAudioFromContentPack(std::string_view _audioClip) {
    static const auto renamed = table("SoundsDetails", "SoundFile", "OldName", "NewName");
    std::string clip(_audioClip);
    const std::string locale = Storage::getText(CurrentLocale, "EN");
    // English speaks for the languages that have no voice.
    if (IsNewLanguage(locale) && currentVoice != englishsound_en) {
        if (const auto row = renamed.find(clip); row != renamed.end() && !row->second.empty()) clip = row->second;
        clip += "_" + lowered(locale);
    }
    return sounds().findIn(currentVoice, clip);
}

const std::string& AssetDeliveryController::voice() { return currentVoice; }

std::string AssetDeliveryController::GetContentPackNameFromCountryCode(std::string_view countryCode) {
    static const auto packs = table("LanguagesBundleNames", "Language", "LangCode", "LangBundleName");
    const auto row = packs.find(uppered(countryCode));
    return row == packs.end() || !Delivery::offers(row->second) ? englishsound_en : row->second;
}

bool AssetDeliveryController::IsNewLanguage(std::string_view langCode) {
    static const std::vector<std::string> own{"EN", "HI", "MR", "PT", "DE", "FR", "ES", "RU"};
    return !has(own, uppered(langCode));
}

void AssetDeliveryController::speakWith(const std::string& pack) {
    currentVoice = pack;
    if (GetContentPackNameFromCountryCode(Storage::getText(AskedLocale)) == pack)
        Storage::set(NextLocale, Storage::getText(AskedLocale));
    OnDownloadContentPack.raise(pack);
}

void AssetDeliveryController::CacheOrDownloadSoundAssetsCall(const std::string& assetName) {
    wantedVoice_ = assetName;
    if (isOpen(assetName))
        speakWith(assetName);
    else
        start(DownloadOrLoadSoundBundle(assetName));
}

Routine AssetDeliveryController::DownloadOrLoadSoundBundle(std::string assetName) {
    if (tracker_ && tracker_->name != assetName) SetAssetPackForDownload(assetName); // somebody is waiting for it
    co_await FetchAssetPack(assetName);
    if (wantedVoice_ != assetName) { // given up, or another language was chosen meanwhile
        if (skippedVoice_ == assetName && isOpen(assetName)) Storage::set(ReadyVoice + assetName, assetName);
    } else if (isOpen(assetName)) {
        speakWith(assetName);
    } else {
        OnDownloadContentPack.raise("");
    }
}

void AssetDeliveryController::GoOnWithoutVoice(bool offersLater) {
    skippedVoice_ = offersLater ? wantedVoice_ : "";
    const std::string locale = Storage::getText(CurrentLocale, "EN");
    wantedVoice_ = GetContentPackNameFromCountryCode(locale);
    Storage::set(AskedLocale, locale);
}

std::string AssetDeliveryController::FirstLaunchDownloadingBundle() {
    const std::string code = uppered(Storage::getText("FirstLaunchDownloadingBundle"));
    return code.empty() ? "N/A" : code;
}

bool AssetDeliveryController::IsLanguageReady() {
    const std::string pack = GetContentPackNameFromCountryCode(FirstLaunchDownloadingBundle());
    return Storage::getText(ReadyVoice + pack) == pack;
}

void AssetDeliveryController::ForgetReadyLanguage() {
    Storage::set(ReadyVoice + GetContentPackNameFromCountryCode(FirstLaunchDownloadingBundle()), "");
}

void AssetDeliveryController::LoadEnglishSound_En() {
    Storage::set(AskedLocale, "EN");
    Storage::set(NextLocale, "EN");
    wantedVoice_ = englishsound_en;
    if (isOpen(englishsound_en))
        speakWith(englishsound_en);
    else
        LocaleManager::Instance().ChangeLocale("EN");
}

void AssetDeliveryController::RememberLanguage(const std::string& localeCode) {
    Storage::set(CurrentLocale, localeCode);
    Storage::set(AskedLocale, localeCode);
    Storage::set(NextLocale, localeCode);
    Storage::set(CurrentVoice, GetContentPackNameFromCountryCode(localeCode));
}

void AssetDeliveryController::ChooseLanguage(const std::string& localeCode) {
    const std::string code = uppered(localeCode);
    Storage::set("LocaleCodeDownloading", code);
    if (code == "EN") return LoadEnglishSound_En();
    Storage::set(AskedLocale, code);
    CacheOrDownloadSoundAssetsCall(GetContentPackNameFromCountryCode(code));
}

void AssetDeliveryController::onVoice(const std::string& pack) {
    if (pack.empty()) return;
    Storage::set(CurrentVoice, pack);
    LocaleManager::Instance().ChangeLocale(Storage::getText(NextLocale, "EN"));
}

void AssetDeliveryController::activated() {
    OnDownloadContentPack.subscribe(*this, &AssetDeliveryController::onVoice);
    while (GameAssetManager::OpenNextPack()) {
    }
    noteHouse();
    // The English voice is a part of the app.
    if (const std::string archive = Delivery::shipped(englishsound_en); !archive.empty())
        GameAssetManager::AddContentPack(englishsound_en, archive);
    else
        log("the content pack englishsound_en is missing: the app does not speak");
    changeOverFromOldVoice();
    const std::string locale = Storage::getText(CurrentLocale, "EN"), voice = Storage::getText(CurrentVoice);
    if (locale == "EN" || voice.empty())
        LoadEnglishSound_En();
    else // a language that had no voice when it was chosen may have one by now
        CacheOrDownloadSoundAssetsCall(voice == englishsound_en ? GetContentPackNameFromCountryCode(locale) : voice);
    start(fetchMissingPacks());
}

// ---- the recorded speech for grown-ups

Routine AssetDeliveryController::LoadSpeechBundle() {
    if (isOpen(SpeechPack)) co_return;
    co_await FetchAssetPack(SpeechPack);
    OnDownloadSpeechContentPack.raise(SpeechPack, isOpen(SpeechPack));
}

bool AssetDeliveryController::IsSpeechBundleDownloaded() {
    if (isOpen(SpeechPack)) return true;
    start(LoadSpeechBundle());
    return false;
}

const SoundClip* AssetDeliveryController::GetContentPackSoundForSpeech(std::string_view SoundName) {
    return sounds().findIn(SpeechPack, SoundName);
}

} // namespace abacoro
