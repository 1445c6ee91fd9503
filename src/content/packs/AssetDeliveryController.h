// Fetches content packs, keeps the voice of the language spoken, and finds voice clips in it.
//
// Whoever needs a pack asks for it and waits until it is open or its request has failed. Nothing is tried again by
// itself.
#pragma once

#include <deque>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "base/Singleton.h"
#include "content/packs/GameAssetManager.h"
#include "stage/scene/Event.h"
#include "stage/sound/Sound.h"

namespace abacoro {

class AssetDeliveryController : public Singleton<AssetDeliveryController> {
public:
    AssetDeliveryController();
    ~AssetDeliveryController() override;

    // ---- packs that wait in a queue
    enum class AssetPackInfoStatus {
        PACKSTATUS_PENDING,
        PACKSTATUS_NEEDS_DOWNLOAD,
        PACKSTATUS_NEEDS_PERMISSION,
        PACKSTATUS_DOWNLOADING,
        PACKSTATUS_READY,
        PACKSTATUS_ERROR,
    };
    // All three are about the pack handled last.
    AssetPackInfoStatus infoStatus = AssetPackInfoStatus::PACKSTATUS_PENDING;
    float downloadingProgress = 0; // 0 to 100
    bool AssetDeliveryError = false;

    // Waits its turn. Nothing happens for a pack that is open or waits already.
    void SetAssetPackInQueueForDownload(const std::string& assetPackName);
    // Goes before all others; a pack that is on its way is begun again after it.
    void SetAssetPackForDownload(const std::string& assetPackName);
    // Gives it up, on its way or not. Whoever waits for it is told that it failed.
    void CancelAssetPack(const std::string& assetPackName);
    // Asks for a pack and waits. Afterwards GameAssetManager has it, or this request failed.
    Routine FetchAssetPack(std::string assetPackName);

    // ---- games, house and garden: fetched side by side, unasked after the start and again when somebody asks
    // Start these on the controller, so that they outlive the screen that asks. While a pack is on its way, asking
    // again does nothing.
    Routine LoadModeBundle(std::string pack, bool isButtonClick);
    Routine LoadTovikGardenBundle();
    Routine LoadTovikRoomRevampBundle();
    bool isFetching(const std::string& pack) const { return fetching_.contains(pack); }
    static inline Event<> OnFetchingChanged;
    static inline Event<> OnTappedModeFailed; // the pack that a tap on a game asked for has not come
    // A fetch has ended; true if the pack is open now. Nothing is told of one that was open before.
    static inline Event<bool> OnTovikGardenBundleDownload, OnTovikRoomRevampBundleDownload;
    static constexpr const char* TovikGardenBundle = "tovikgarden";
    static constexpr const char* TovikRoomRevampBundle = "tovikroomrewamp";

    // ---- the banners of other apps
    Routine LoadBannerBundle();
    static inline Event<bool> OnBannerBundleDownloadStatus;
    // What a Picture shows it by; empty without the pack or without such a banner.
    static std::string GetContentPackImageForBanner(std::string_view BannerName);

    // ---- the voice
    // The clip of that name as the current language speaks it; null if there is none.
    static const SoundClip* LoadAudioFromContentPack(std::string_view _audioClip);
    // The pack that speaks now: the English one as long as the language's own is not there.
    static const std::string& voice();
    // A voice pack became the current one (its name), or could not be had (empty).
    static inline Event<const std::string&> OnDownloadContentPack;
    // Makes a voice pack the current one, fetching it first if need be.
    void CacheOrDownloadSoundAssetsCall(const std::string& assetName);
    void LoadEnglishSound_En();
    // Chooses a language as the language list does: remembers it and asks for its voice. Texts follow when that has
    // come; without it everything stays as it was.
    void ChooseLanguage(const std::string& localeCode);

    // As if the language had been chosen before the app started.
    static void RememberLanguage(const std::string& localeCode);

    static constexpr const char* englishsound_en = "englishsound_en";
    // The pack that speaks a language; the English one for those that have none.
    static std::string GetContentPackNameFromCountryCode(std::string_view countryCode);
    // Whether a language shares its pack with others; its clips then end in "_" and its code.
    static bool IsNewLanguage(std::string_view langCode);

    // The language that was chosen is not waited for any longer: the one from before stays, whatever arrives. With
    // `offersLater`, IsLanguageReady tells when its voice has come after all.
    void GoOnWithoutVoice(bool offersLater);
    // The language that was chosen from the list on the first launch; "N/A" if none.
    static std::string FirstLaunchDownloadingBundle();
    // Its voice has come late, and the language has not been offered yet ("PreferedLangugaeDownloadedPopup" does).
    static bool IsLanguageReady();
    static void ForgetReadyLanguage();

    // ---- the recorded speech for grown-ups
    Routine LoadSpeechBundle();
    bool IsSpeechBundleDownloaded(); // if not, it is asked for
    static const SoundClip* GetContentPackSoundForSpeech(std::string_view SoundName);
    static inline Event<const std::string&, bool> OnDownloadSpeechContentPack;

protected:
    void activated() override;
    void frame() override;

private:
    struct Tracker;
    static bool isOpen(const std::string& pack) { return GameAssetManager::GetContentPackForName(pack); }
    void begin(const std::string& pack);
    AssetPackInfoStatus follow(float seconds);
    AssetPackInfoStatus openStored();
    Routine fetchMissingPacks();
    static void noteHouse();
    Routine fetchDirectly(std::string pack, float lingers);
    Routine LoadContentPackRoutine(std::string pack);
    Routine DownloadOrLoadSoundBundle(std::string assetName);
    void speakWith(const std::string& pack);
    void changeOverFromOldVoice();
    void onVoice(const std::string& pack);

    std::deque<std::string> lstAssetPackDownloadQueue; // the first one is on its way
    std::unique_ptr<Tracker> tracker_;
    std::set<std::string> fetching_; // beside the queue
    std::string wantedVoice_;        // asked for last
    std::string skippedVoice_;       // still on its way, to be offered when it has come
};

} // namespace abacoro
