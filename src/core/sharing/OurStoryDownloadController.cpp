#include "core/sharing/OurStoryDownloadController.h"

#include <filesystem>

#include "base/App.h"
#include "content/packs/AssetDeliveryController.h"
#include "core/navigation/Notices.h"
#include "core/sharing/NativeShareController.h"
#include "data/Addresses.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "data/ShopController.h"
#include "stage/base/Log.h"
#include "stage/device/Delivery.h"
#include "stage/device/Download.h"
#include "stage/device/Storage.h"
#include "stage/video/Mp4.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{
    manager<OurStoryDownloadController>(ScenePlace::GrownUps, "OurStoryDownloadController")};

const std::string Pack = "qneducation", OnServer = "/common-asset/qneducation.mp4", Screen = "OurStory_Video";
const std::string Film = "quenvale-our-story.mp4", OldFilm = "old-story.mp4";
const std::string Unchecked = "unchecked-story.mp4"; // nothing is the film before it has been looked at
constexpr float ProgressEvery = 0.1f, LinkAfter = 0.4f, StallSeconds = 20;

std::string onDisk(const std::string& document) { return std::filesystem::absolute(Storage::folder()) / document; }

// What is not all of an MP4 file is removed.
bool survivesCheck(const std::string& document) {
    if (isWholeMp4(onDisk(document))) return true;
    log(document + " is cut off or no film, and is removed");
    Storage::removeDocument(document);
    return false;
}

} // namespace

void OurStoryDownloadController::started() {
    videopath = onDisk(Film);
    if (Storage::hasDocument(OldFilm) && !Storage::hasDocument(Film)) Storage::renameDocument(OldFilm, Film);
    if (Storage::hasDocument(Film)) survivesCheck(Film);
    takeClip();
    NativeShareController::storyFilm = [] {
        const OurStoryDownloadController& story = Instance();
        return story.isVideoDownloadAtPathForShare() ? story.videopath : "";
    };
    const bool mayFetch = InternetConnectionController::IsInternetAvailable() && !ConstantData::ISRunningLowMemory();
    if (!isVideoDownloadAtPath() && Delivery::offers(Pack) && mayFetch) start(fetchAtStart());
}

bool OurStoryDownloadController::isOffered() const {
    const bool canCome = !address("filmHost").empty() || (Delivery::offers(Pack) && !isClipRefused_);
    return GameDataManager::isSystemModern() && (isVideoDownloadAtPath() || canCome);
}

bool OurStoryDownloadController::watch() {
    if (!isVideoDownloadAtPath() && !isOnlineElseTell()) return false;
    if (!StackManager::Instance().isOnStack(Screen)) StackManager::Instance().SpawnUIScreen(Screen);
    return true;
}

void OurStoryDownloadController::getYoutubeLink() {
    call("openLink", LinkAfter, [] { ShopController::OpenExternalURL(address("videoChannel")); });
}

bool OurStoryDownloadController::isVideoDownloadAtPathForShare() const { return Storage::hasDocument(Film); }

void OurStoryDownloadController::takeClip() {
    const ContentPack* pack = GameAssetManager::GetContentPackForName(Pack);
    if (pack && !isClipRefused_) qneducation = pack->path(Pack + ".mp4");
}

void OurStoryDownloadController::refuse() {
    if (qneducation.empty()) return Storage::removeDocument(Film);
    qneducation.clear();
    isClipRefused_ = true;
    Delivery::discard(Pack);
}

// Beside the queue of packs, where a voice would have to wait for it.
Routine OurStoryDownloadController::fetchAtStart() {
    AssetDeliveryController& packs = AssetDeliveryController::Instance();
    co_await packs.LoadModeBundle(Pack, false);
    takeClip();
    // A download that runs meanwhile answers for itself.
    if (!isVideoCurrentDownload) OnVideoDownloadCompleted.raise(isVideoDownloadAtPath());
    if (!qneducation.empty() && Delivery::offers("speechfounder")) packs.start(packs.LoadSpeechBundle());
}

void OurStoryDownloadController::DownloadVideoFromServer() {
    if (!isVideoCurrentDownload && !isVideoDownloadAtPath()) start(download());
}

Routine OurStoryDownloadController::download() {
    isVideoCurrentDownload = true;
    progress_ = 0;
    callEvery("DisplayDownloadProcess", ProgressEvery, ProgressEvery,
              [this] { OnVideoDownloadProcess.raise(progress_); });
    if (const std::string host = address("filmHost"); !host.empty())
        co_await fetchFile(host + OnServer);
    else if (Delivery::offers(Pack))
        co_await fetchPack();
    cancelCalls("DisplayDownloadProcess");
    isVideoCurrentDownload = false;
    OnVideoDownloadCompleted.raise(isVideoDownloadAtPath());
}

Routine OurStoryDownloadController::fetchFile(std::string from) {
    Download film(from, Unchecked);
    for (float stalled = 0; film.step() == Download::State::Running; co_await nextFrame()) {
        stalled = film.progress() > progress_ ? 0 : stalled + world().clock.frame;
        progress_ = film.progress();
        if (stalled >= StallSeconds) co_return log(from + " does not arrive");
    }
    if (film.step() == Download::State::Done && survivesCheck(Unchecked)) Storage::renameDocument(Unchecked, Film);
}

Routine OurStoryDownloadController::fetchPack() {
    AssetDeliveryController& packs = AssetDeliveryController::Instance();
    while (packs.isFetching(Pack)) co_await nextFrame();
    packs.SetAssetPackForDownload(Pack);
    callEvery("DisplayDownloadProcess", 0, ProgressEvery,
              [this] { progress_ = AssetDeliveryController::Instance().downloadingProgress / 100; });
    co_await packs.FetchAssetPack(Pack);
    takeClip();
}

} // namespace abacoro
