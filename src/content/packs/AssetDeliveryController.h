// Fetches content packs.
//
// Whoever needs a pack asks for it and waits until it is open or its request has failed. Nothing is tried again by
// itself.
#pragma once

#include <deque>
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
    // ---- packs that wait in a queue
    // Both are about the pack handled last.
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

    // ---- the recorded speech for grown-ups
    Routine LoadSpeechBundle();
    bool IsSpeechBundleDownloaded(); // if not, it is asked for
    static const SoundClip* GetContentPackSoundForSpeech(std::string_view SoundName);
    static inline Event<const std::string&, bool> OnDownloadSpeechContentPack;

protected:
    void activated() override;
    void frame() override;

private:
    // Within 8 s the service has to say how large the pack is, if it is asked, and to bring the least progress.
    struct Limits {
        bool asksSize = false;
        float leastProgress = 0;
        float* percent = nullptr; // tells how far it is
    };
    static bool isOpen(const std::string& pack) { return GameAssetManager::GetContentPackForName(pack); }
    // The one way from the service to an open pack. Afterwards it is open, or could not be had.
    static Routine fetchPack(std::string pack, Limits limits);
    Routine fetchFirstInQueue();
    Routine fetchMissingPacks();
    static void noteHouse();
    Routine fetchDirectly(std::string pack, float lingers);

    std::deque<std::string> lstAssetPackDownloadQueue;
    RunningRoutine inHand_;          // fetches the first one
    std::set<std::string> fetching_; // beside the queue
};

} // namespace abacoro
