#include "core/sharing/NativeShareController.h"

#include <fstream>
#include <iterator>

#include "base/App.h"
#include "content/locale/LocalizationExtention.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/CameraScript.h"
#include "data/Addresses.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/paint/Bitmap.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{manager<NativeShareController>(ScenePlace::GrownUps + 51, "NativeShareController")};

// The first one of a name that is installed is taken.
constexpr struct {
    const char *name, *package;
} Apps[]{
    {"Facebook", "com.facebook.katana"},
    {"Facebook", "com.facebook.lite"},
    {"FacebookMessenger", "com.facebook.orca"},
    {"FacebookMessenger", "com.facebook.mlite"},
    {"Twitter", "com.twitter.android"},
    {"Twitter", "com.twitter.android.lite"},
    {"WhatsApp", "com.whatsapp"},
    {"WhatsApp", "com.whatsapp.w4b"},
    {"Email", "com.google.android.gm"},
};

constexpr const char *OwnPicture = "Texture/Sharing/Abacoro", *OwnCopy = "Shared/Abacoro.png",
                     *GivenCopy = "Shared/Child 1.png";
constexpr const char *NotPrinted = "PrintErrorPopup", *NotShared = "ShareErrorPopup";
constexpr float ClearAfter = 2, ToastSeconds = 3, ToastPop = 0.25f;

void tell(const char* notice) {
    if (!StackManager::Instance().isOnStack(notice)) StackManager::Instance().SpawnUIScreen(notice);
}

std::optional<std::string> asPng(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const auto picture = Bitmap::from(std::string(std::istreambuf_iterator<char>(file), {}), path);
    return picture ? picture->png() : std::nullopt;
}

std::string message() {
    const std::string words =
        LocaleManager::Instance().GetTextFromIDByLocaleCode("txtOurStory_message", "EN").value_or("");
    const std::string page = address("storePage");
    return page.empty() ? words : words + " " + page;
}

} // namespace

void NativeShareController::print(const Node& piece, const std::string& orientation, const std::string& screenType) {
    CameraScript::Instance().loadScreenForCapture(piece, [=, this](const std::string& path) {
        path.empty() ? tell(NotPrinted) : PrintButtonClicked(orientation, screenType, path);
    });
}

void NativeShareController::share(const Node& piece) {
    CameraScript::Instance().loadScreenForCapture(
        piece, [this](const std::string& path) { path.empty() ? tell(NotShared) : onNativeShare("General", path); });
}

void NativeShareController::PrintButtonClicked(const std::string& orientation, const std::string& screenType,
                                               const std::string& filePath) {
    const std::string file = filePath.empty() ? StoreImageAndReturnFilePath("") : filePath;
    if (file.empty()) return tell(NotPrinted);
    const auto answered = [this](bool taken) {
        if (!taken) return tell(NotPrinted);
        stop("toast");
        start("toast", showPrinting());
    };
    Device::print(file, LocalizationExtention::GetTextFromID("txt_gamename") + " " + screenType,
                  orientation == "Landscape" ? Device::Paper::Landscape : Device::Paper::Portrait, {*this, answered});
    OnSharedOrPrinted.raise();
    call("clearShareImage", ClearAfter, [] {
        for (const char* copy : {OwnCopy, GivenCopy}) Storage::removeDocument(copy);
    });
}

// The desktop prints without a window of its own: with no sign of success one would press again and again.
Routine NativeShareController::showPrinting() {
    if (!toast_) toast_ = spawn("Templates/UI/PrintingToast", GameUIController::Instance().UICanvas());
    if (!toast_) co_return;
    toast_->setScale(0);
    co_await scaleTo(*toast_, 1, ToastPop).ease(Ease::OutBack);
    co_await seconds(ToastSeconds);
    co_await scaleTo(*toast_, 0, ToastPop);
    toast_->destroy();
}

void NativeShareController::onNativeShare(const std::string& ApplicationName, const std::string& filePath) {
    const auto app = std::ranges::find_if(
        Apps, [&](const auto& known) { return known.name == ApplicationName && Device::isInstalled(known.package); });
    start(ShareWithImage(filePath, app == std::end(Apps) ? "" : app->package));
}

Routine NativeShareController::ShareWithImage(std::string filePath, std::string package) {
    std::string file;
    if (filePath.empty() && storyFilm && LocaleManager::speaks({"EN"})) file = storyFilm();
    if (file.empty()) file = StoreImageAndReturnFilePath(filePath);
    co_await endOfFrame();
    if (file.empty()) co_return tell(NotShared);
    const auto answered = [](bool taken) {
        if (!taken) tell(NotShared);
    };
    Device::shareFile({.title = LocalizationExtention::GetTextFromID("txt_gamename"),
                       .file = file,
                       .subject = LocalizationExtention::GetTextFromID("txtOurStory_subject"),
                       .text = message(),
                       .app = package},
                      {*this, answered});
    OnSharedOrPrinted.raise();
}

// A PNG of the file, or of the app's own picture. Empty if that fails: another picture than the one asked for would be
// no help.
std::string NativeShareController::StoreImageAndReturnFilePath(const std::string& filePath) {
    const auto bytes = filePath.empty() ? Resources::read(std::string(OwnPicture) + ".png") : asPng(filePath);
    const std::string name = filePath.empty() ? OwnCopy : GivenCopy;
    cancelCalls("clearShareImage");
    Storage::removeDocument(name);
    return bytes && Storage::writeDocument(name, *bytes) ? Storage::folder() + "/" + name : "";
}

} // namespace abacoro
