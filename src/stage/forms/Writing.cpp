#include "stage/forms/Writing.h"

#include <algorithm>

#include "stage/base/Utf8.h"

namespace stage {
namespace {
bool runsLeft(char32_t c) { return (c >= 0x590 && c <= 0x8FF) || (c >= 0xFB1D && c <= 0xFEFC); }
bool isLetter(char32_t c) { return c >= 0xC0 || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z'); }
} // namespace

bool Writing::isRightToLeft(std::string_view line) {
    const std::u32string all = letters(line);
    const auto first = std::ranges::find_if(all, isLetter);
    return first != all.end() && runsLeft(*first);
}

std::string Writing::asSeen(std::string_view typed) {
    // What people type is never a tag.
    std::u32string all = letters(typed);
    std::ranges::replace(all, U'<', U'‹');
    const std::string line = utf8(all);
    if (!turn) return line;
    if (isRightToLeft(line)) return turn(line);
    // In a line that runs to the right, only the stretch of foreign words is turned.
    const auto first = std::ranges::find_if(all, runsLeft);
    if (first == all.end()) return line;
    const auto end = std::find_if(all.rbegin(), all.rend(), runsLeft).base();
    return utf8({all.begin(), first}) + turn(utf8({first, end})) + utf8({end, all.end()});
}

} // namespace stage
