#include "modes/puzzles/picturesums/Stock.h"

#include <algorithm>
#include <cctype>
#include <optional>

#include "base/Chance.h"
#include "base/Lists.h"
#include "stage/base/Log.h"
#include "stage/device/Storage.h"

namespace abacoro::puzzles::picturesums {
namespace {

using Names = std::vector<std::string>;
constexpr const char *BegunKey = "FirstTime", *ListKey = "SpriteListNames", *Folder = "Objects/";

std::string quoted(const std::string& name) { return '"' + name + '"'; }

// The list is JSON. Its names are plain words, so there is nothing to escape and no blank that counts.
std::string written(const Names& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "\n        " : ",\n        ") + quoted(name);
    return "{\n    \"spriteNames\": [" + list + "\n    ]\n}";
}

// Nothing unless it is such a list, of known names, each once.
std::optional<Names> parsed(std::string text, Names known) {
    constexpr std::string_view Head = "{\"spriteNames\":[", Tail = "]}";
    std::erase_if(text, [](unsigned char letter) { return std::isspace(letter); });
    if (!text.starts_with(Head) || !text.ends_with(Tail)) return std::nullopt;
    Names names;
    for (const std::string& item : split(text.substr(Head.size(), text.size() - Head.size() - Tail.size()), ',')) {
        const auto found = std::ranges::find(known, item, quoted);
        if (found == known.end()) return std::nullopt;
        names.push_back(*found);
        known.erase(found);
    }
    return names;
}

Names LoadList(const Names& allNames) {
    if (Storage::getInt(BegunKey) == 0 || !Storage::has(ListKey)) return {};
    const std::optional<Names> names = parsed(Storage::getText(ListKey), allNames);
    if (!names) log("SpriteListNames is no list of pictures: a new one begins");
    return names.value_or(Names());
}

} // namespace

Pictures takeFromStock(const Names& allNames) {
    Names left = LoadList(allNames);
    if (left.size() < 2) left = shuffled(allNames);
    const Pictures taken{Folder + left.at(0), Folder + left.at(1)};
    Storage::set(ListKey, written({left.begin() + 2, left.end()}));
    Storage::set(BegunKey, 1);
    return taken;
}

} // namespace abacoro::puzzles::picturesums
