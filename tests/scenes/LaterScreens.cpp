// "assume-screen ForParents" makes sure that there is a screen of this name, if only an empty one, so that the buttons
// which lead to it are shown.
#include <filesystem>
#include <fstream>

#include "core/navigation/StackManager.h"
#include "stage/base/Probe.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"

namespace abacoro {
namespace {

const Probe assumeScreen{"assume-screen", [](std::string_view screen) -> std::string {
                             const std::string name(screen);
                             if (StackManager::hasScreen(name)) return "";
                             const std::filesystem::path pack =
                                 std::filesystem::path(Storage::folder()) / "assumed" / name;
                             std::filesystem::create_directories(pack / "Templates/UIScreens");
                             std::ofstream(pack / "Templates/UIScreens" / (name + ".xml")) << "<node/>";
                             return Resources::openPack(name, pack) ? "" : "it cannot be opened";
                         }};

} // namespace
} // namespace abacoro
