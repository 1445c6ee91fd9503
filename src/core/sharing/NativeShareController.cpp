#include "core/sharing/NativeShareController.h"

#include <fstream>
#include <iterator>
#include <utility>

#include "base/App.h"
#include "base/Chance.h"
#include "content/locale/English.h"
#include "content/locale/LocalizationExtention.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/Notices.h"
#include "core/sharing/CameraScript.h"
#include "core/sharing/Meanwhile.h"
#include "data/Addresses.h"
#include "data/ShopController.h"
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
constexpr const char *Working = "Templates/UI/WorkingToast", *Printing = "Templates/UI/PrintingToast";
constexpr float ClearAfter = 2, ToastSeconds = 3, ToastPop = 0.25f;

std::string packageOf(const std::string& name) {
    const auto app = std::ranges::find_if(
        Apps, [&](const auto& known) { return known.name == name && Device::isInstalled(known.package); });
    return app == std::end(Apps) ? "" : app->package;
}

std::optional<std::string> ownPng() { return Resources::read(std::string(OwnPicture).append(".png")); }

std::function<std::optional<std::string>()> pngOf(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return [path, bytes = std::string(std::istreambuf_iterator<char>(file), {})] {
        const auto picture = Bitmap::from(bytes, path);
        return picture ? picture->png() : std::nullopt;
    };
}

constexpr const char* OfCertificates[]{
    "My child earned a learning certificate! Yours can, too!",
    "We got this nice certificate for learning new things. Thanks Abacoro!",
    "A fun reward for learning, such a great feature!",
};

// English in every language, since nobody knows who will read it.
std::string wordsOfApp() {
    return LocaleManager::Instance()
        .GetTextFromIDByLocaleCode(LocalizationExtention::idOfPromise("txtOurStory_message"), "EN")
        .value_or("");
}

std::string withPage(const std::string& words) {
    const std::string page = address("storePage");
    return page.empty() ? words : words + " " + page;
}

} // namespace

void NativeShareController::created() {
    Singleton::created();
    ShopController::OnLinkRefused.subscribe(*this, [] { tell("LinkErrorPopup"); });
}

void NativeShareController::print(const Node& piece, const std::string& orientation, const std::string& screenType) {
    showToast(Working);
    CameraScript::Instance().loadScreenForCapture(piece, [=, this](const std::string& path) {
        path.empty() ? fail(NotPrinted) : PrintButtonClicked(orientation, screenType, path);
    });
}

void NativeShareController::share(const Node& piece, const std::string& screenType) {
    showToast(Working);
    const std::string words = screenType == "Certificate" ? anyForShow(OfCertificates) : wordsOfApp();
    CameraScript::Instance().loadScreenForCapture(piece, [=, this](const std::string& path) {
        if (path.empty()) return fail(NotShared);
        start(ShareWithImage(path, words, ""));
    });
}

void NativeShareController::PrintButtonClicked(const std::string& orientation, const std::string& screenType,
                                               const std::string& filePath) {
    const std::string file = filePath.empty() ? StoreImageAndReturnFilePath(OwnCopy, ownPng()) : filePath;
    if (file.empty()) return fail(NotPrinted);
    const auto answered = [this](bool taken) {
        if (!taken) return fail(NotPrinted);
        // The desktop prints without a window of its own: with no sign of success one would press again and again.
        showToast(Printing);
        call("hideToast", ToastSeconds, [this] { hideToast(); });
    };
    Device::print(file, LocalizationExtention::GetTextFromID("txt_gamename") + " " + screenType,
                  orientation == "Landscape" ? Device::Paper::Landscape : Device::Paper::Portrait, {*this, answered});
    OnSharedOrPrinted.raise();
    call("clearShareImage", ClearAfter, [] {
        for (const char* copy : {OwnCopy, GivenCopy}) Storage::removeDocument(copy);
    });
}

void NativeShareController::onNativeShare(const std::string& ApplicationName) {
    start(ShareWithImage("", wordsOfApp(), packageOf(ApplicationName)));
}

bool NativeShareController::reaches(const std::string& ApplicationName) { return !packageOf(ApplicationName).empty(); }

Routine NativeShareController::ShareWithImage(std::string filePath, std::string words, std::string package) {
    std::string file;
    if (filePath.empty() && storyFilm && isEnglish()) file = storyFilm();
    if (!filePath.empty()) {
        std::optional<std::string> png;
        auto encode = pngOf(filePath);
        co_await makeMeanwhile(png, std::move(encode));
        file = StoreImageAndReturnFilePath(GivenCopy, png);
    } else if (file.empty()) {
        file = StoreImageAndReturnFilePath(OwnCopy, ownPng());
    }
    co_await endOfFrame();
    if (file.empty()) co_return fail(NotShared);
    const auto answered = [this](bool taken) { taken ? hideToast() : fail(NotShared); };
    Device::shareFile({.title = LocalizationExtention::GetTextFromID("txt_gamename"),
                       .file = file,
                       .subject = LocalizationExtention::GetTextFromID("txtOurStory_subject"),
                       .text = withPage(words),
                       .app = package},
                      {*this, answered});
    OnSharedOrPrinted.raise();
}

// Empty if that fails: another picture than the one asked for would be no help.
std::string NativeShareController::StoreImageAndReturnFilePath(const char* name,
                                                               const std::optional<std::string>& png) {
    cancelCalls("clearShareImage");
    Storage::removeDocument(name);
    return png && Storage::writeDocument(name, *png) ? Storage::folder() + "/" + name : "";
}

void NativeShareController::fail(const char* notice) {
    hideToast();
    tell(notice);
}

void NativeShareController::showToast(const char* path) {
    hideToast();
    toast_ = spawn(path, GameUIController::Instance().UICanvas());
    if (!toast_) return;
    growIn(*toast_, ToastPop);
}

void NativeShareController::hideToast() {
    cancelCalls("hideToast");
    const Ref<Node> toast = std::exchange(toast_, {});
    if (!toast) return;
    stopTweens(*toast);
    scaleTo(*toast, 0, ToastPop).thenDestroy();
}

} // namespace abacoro
