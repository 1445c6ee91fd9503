// Hands a picture to the device, to be shared or printed, and tells the grown-up how that goes: a word at the lower
// edge while the page is made and when a print is on its way, a notice when no printer or program took it, or took a
// link. Callers have passed the grown-up gate and have nothing more to do.
//
//     NativeShareController::Instance().print(sheet, "Landscape", "Worksheet");
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

class NativeShareController : public Singleton<NativeShareController> {
public:
    // A piece of a screen, by way of the camera (CameraScript.h). The orientation is "Landscape" or "Portrait"; the
    // type of screen names the job in the printer's queue. A "Certificate" is shared with words of its own.
    void print(const Node& piece, const std::string& orientation, const std::string& screenType);
    void share(const Node& piece, const std::string& screenType);

    // A picture file. Without one it is the app's own picture, or for an English share the story's film.
    void PrintButtonClicked(const std::string& orientation, const std::string& screenType, const std::string& filePath);
    // Aimed at "Facebook", "FacebookMessenger", "Twitter", "WhatsApp" or "Email" if that is installed.
    void onNativeShare(const std::string& ApplicationName = "General");
    static bool reaches(const std::string& ApplicationName); // it is one of these, and installed

    // Whoever keeps the story's film answers with its file, or with nothing while it is not on the device.
    static inline std::function<std::string()> storyFilm;
    // After every share and print.
    static inline Event<> OnSharedOrPrinted;

protected:
    void created() override;

private:
    Routine ShareWithImage(std::string filePath, std::string words, std::string package);
    std::string StoreImageAndReturnFilePath(const char* name, const std::optional<std::string>& png);
    void fail(const char* notice);
    void showToast(const char* path);
    void hideToast();
    Ref<Node> toast_;
};

} // namespace abacoro
