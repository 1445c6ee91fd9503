// The app's read-only content: what ships with it, and the content packs opened since.
//
// All of it is one tree of files, such as "DataFiles/Child 1.xml" or "Texture/Hub/download.png". Letter case does
// not matter. A pack stands below "packs/<its name>/"; what it holds is also found by its plain path, unless the
// app or a pack opened earlier has a file there. A template, machine, effect or picture that is hidden so is logged.
// Everything but opening and closing may be called from any thread.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace stage {

class Resources {
public:
    // Opens the app's own content. Without a folder it is searched beside the program and where it gets installed.
    static bool open(const std::string& folder = "");
    // An archive (or a folder) of the same shape. False, with a line in the log, if it cannot be opened.
    static bool openPack(const std::string& name, const std::string& archive);
    // All packs that the build has made; gives their names. For tools and tests: the app asks Delivery.
    static std::vector<std::string> openBuiltPacks();
    // Takes back the pack that was just opened, because it has turned out to be damaged.
    static void closePack(const std::string& name, const std::string& archive);
    static void close();

    static bool has(std::string_view path);
    // The whole file. A missing or unreadable one gives one line in the log and nothing.
    static std::optional<std::string> read(std::string_view path);
    // All files below a folder, in alphabetical order, as full paths. With an ending, such as ".xml", only those.
    static std::vector<std::string> list(std::string_view folder, std::string_view ending = "");
    // The path of what a pack holds, asked by its file name or a longer end of its path, with or without the file's
    // ending: the screen "FishingMode_GamePlay" of the pack "mode_fishing". Empty if the pack has no such thing or is
    // not open.
    static std::string inPack(std::string_view pack, std::string_view asset);

    // The pack that a file comes from; empty for the app's own and for what is not there.
    static std::string packOf(std::string_view path);

    // The app's own content folder on the disk, empty before open.
    static const std::string& folder();
};

} // namespace stage
