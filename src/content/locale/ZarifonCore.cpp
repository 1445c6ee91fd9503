#include "content/locale/ZarifonCore.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "content/locale/Locale.h"
#include "stage/base/Log.h"
#include "stage/base/Utf8.h"
#include "stage/text/Text.h"

namespace abacoro {
namespace {

// A letter and the first of its shapes, which follow each other in Unicode: alone, end, beginning, middle. Letters with
// two shapes join only the letter before them, a letter with one joins none.
struct Shapes {
    char32_t letter, alone;
    int count;
};
constexpr Shapes Letters[] = {
    {0x0621, 0xFE80, 1}, {0x0622, 0xFE81, 2}, {0x0623, 0xFE83, 2}, {0x0624, 0xFE85, 2}, {0x0625, 0xFE87, 2},
    {0x0626, 0xFE89, 4}, {0x0627, 0xFE8D, 2}, {0x0628, 0xFE8F, 4}, {0x0629, 0xFE93, 2}, {0x062A, 0xFE95, 4},
    {0x062B, 0xFE99, 4}, {0x062C, 0xFE9D, 4}, {0x062D, 0xFEA1, 4}, {0x062E, 0xFEA5, 4}, {0x062F, 0xFEA9, 2},
    {0x0630, 0xFEAB, 2}, {0x0631, 0xFEAD, 2}, {0x0632, 0xFEAF, 2}, {0x0633, 0xFEB1, 4}, {0x0634, 0xFEB5, 4},
    {0x0635, 0xFEB9, 4}, {0x0636, 0xFEBD, 4}, {0x0637, 0xFEC1, 4}, {0x0638, 0xFEC5, 4}, {0x0639, 0xFEC9, 4},
    {0x063A, 0xFECD, 4}, {0x0641, 0xFED1, 4}, {0x0642, 0xFED5, 4}, {0x0643, 0xFED9, 4}, {0x0644, 0xFEDD, 4},
    {0x0645, 0xFEE1, 4}, {0x0646, 0xFEE5, 4}, {0x0647, 0xFEE9, 4}, {0x0648, 0xFEED, 2}, {0x0649, 0xFEEF, 2},
    {0x064A, 0xFEF1, 4}, {0x0671, 0xFB50, 2}, {0x0679, 0xFB66, 4}, {0x067A, 0xFB5E, 4}, {0x067B, 0xFB52, 4},
    {0x067E, 0xFB56, 4}, {0x067F, 0xFB62, 4}, {0x0680, 0xFB5A, 4}, {0x0683, 0xFB76, 4}, {0x0684, 0xFB72, 4},
    {0x0686, 0xFB7A, 4}, {0x0687, 0xFB7E, 4}, {0x0688, 0xFB88, 2}, {0x068C, 0xFB84, 2}, {0x068D, 0xFB82, 2},
    {0x068E, 0xFB86, 2}, {0x0691, 0xFB8C, 2}, {0x0698, 0xFB8A, 2}, {0x06A4, 0xFB6A, 4}, {0x06A6, 0xFB6E, 4},
    {0x06A9, 0xFB8E, 4}, {0x06AD, 0xFBD3, 4}, {0x06AF, 0xFB92, 4}, {0x06B1, 0xFB9A, 4}, {0x06B3, 0xFB96, 4},
    {0x06BA, 0xFB9E, 2}, {0x06BB, 0xFBA0, 4}, {0x06BE, 0xFBAA, 4}, {0x06C0, 0xFBA4, 2}, {0x06C1, 0xFBA6, 4},
    {0x06C5, 0xFBE0, 2}, {0x06C6, 0xFBD9, 2}, {0x06C7, 0xFBD7, 2}, {0x06C8, 0xFBDB, 2}, {0x06C9, 0xFBE2, 2},
    {0x06CB, 0xFBDE, 2}, {0x06CC, 0xFBFC, 4}, {0x06D0, 0xFBE4, 4}, {0x06D2, 0xFBAE, 2}, {0x06D3, 0xFBB0, 2},
    {0xFEF5, 0xFEF5, 2}, {0xFEF7, 0xFEF7, 2}, {0xFEF9, 0xFEF9, 2}, {0xFEFB, 0xFEFB, 2}, // lam with alef
};

// The stroke that stretches a word, and the invisible joiner: they join on both sides, and always look the same.
constexpr Shapes Joiner{0, 0, 4};

const Shapes* shapesOf(char32_t letter) {
    if (letter == 0x0640 || letter == 0x200D) return &Joiner;
    const auto found = std::lower_bound(std::begin(Letters), std::end(Letters), letter,
                                        [](const Shapes& s, char32_t l) { return s.letter < l; });
    return found != std::end(Letters) && found->letter == letter ? found : nullptr;
}

// The digits of each numCase, from zero on.
constexpr std::u32string_view Digits[] = {U"0123456789", U"٠١٢٣٤٥٦٧٨٩", U"۰۱۲۳۴۵۶۷۸۹", U"٠١٢٣۴۵٦۷٨٩"};

bool isVowelMark(char32_t c) { return (c >= 0x64B && c <= 0x65F) || c == 0x670; }
// Letters that are written from right to left, in any shape.
bool isRightToLeft(char32_t c) {
    return (c >= 0x0590 && c <= 0x05FF) || (c >= 0xFB1D && c <= 0xFEFC) || (c >= 0x0620 && c <= 0x065F) ||
           (c >= 0x066E && c <= 0x06D5);
}

// A letter of Kurdish, Pashto or Sindhi that Unicode has no shapes for.
bool hasNoShapes(char32_t c) {
    const bool isLetter = c == 0x620 || (c >= 0x63B && c <= 0x63F) || (c >= 0x66E && c <= 0x6D5);
    return isLetter && c != 0x670 && c != 0x674 && c != 0x6D4 && !shapesOf(c);
}

// Lam and a following alef are written as one letter.
std::u32string joinLamAlef(std::u32string_view text) {
    std::u32string result;
    for (const char32_t c : text) {
        if (!result.empty() && result.back() == 0x0644) {
            const char32_t both = c == 0x0622   ? 0xFEF5
                                  : c == 0x0623 ? 0xFEF7
                                  : c == 0x0625 ? 0xFEF9
                                  : c == 0x0627 ? 0xFEFB
                                                : 0;
            if (both) {
                result.back() = both;
                continue;
            }
        }
        result += c;
    }
    return result;
}

// Each letter in the shape that its neighbours ask for; vowel marks stand between letters without parting them.
std::u32string shapeWord(std::u32string_view word, int digits) {
    if (std::ranges::any_of(word, hasNoShapes)) return std::u32string(word); // the font joins plain letters by itself
    std::u32string result = joinLamAlef(word);
    const Shapes* before = nullptr;
    for (std::size_t i = 0; i < result.size(); ++i) {
        char32_t& c = result[i];
        if (isVowelMark(c)) continue;
        const Shapes* const own = shapesOf(c);
        std::size_t next = i + 1;
        while (next < result.size() && isVowelMark(result[next])) ++next;
        const Shapes* const after = next < result.size() ? shapesOf(result[next]) : nullptr;
        if (own && own != &Joiner) {
            const bool joinsBefore = before && before->count == 4 && own->count > 1;
            const bool joinsAfter = after && after->count > 1 && own->count == 4;
            c = own->alone + (joinsBefore ? 1 : 0) + (joinsAfter ? 2 : 0);
        } else if (c >= '0' && c <= '9') {
            c = Digits[digits][c - '0'];
        }
        before = own;
    }
    return result;
}

std::u32string shape(std::u32string_view text, int digits) {
    std::u32string result;
    while (!text.empty()) {
        const std::size_t length = std::min(text.find(U' '), text.size() - 1) + 1;
        result += shapeWord(text.substr(0, length), digits);
        text.remove_prefix(length);
    }
    return result;
}

char32_t mirrored(char32_t c) {
    constexpr std::u32string_view pairs = U"()[]{}<>«»";
    const std::size_t at = pairs.find(c);
    return at == pairs.npos ? c : pairs[at ^ 1];
}

// From the order of reading to that of seeing: everything is turned round but the numbers and foreign words.
std::u32string turnRound(std::u32string_view text) {
    constexpr std::u32string_view punctuation = U".,:;!?()[]{}<>«»\"'،؛؟…";
    const auto isBlank = [](char32_t c) { return c == ' ' || c == 0xA0; }; // that one ends no line
    const auto standsAlone = [&](char32_t c) {
        return isBlank(c) || isRightToLeft(c) || punctuation.find(c) != punctuation.npos;
    };
    std::u32string result;
    for (std::size_t end = text.size(); end > 0;) {
        std::size_t begin = end - 1;
        if (standsAlone(text[begin])) {
            result += mirrored(text[begin]);
            end = begin;
            continue;
        }
        // A sign inside a number or word belongs to it: 3.5, 10:30.
        while (begin > 0 &&
               (!standsAlone(text[begin - 1]) || (begin > 1 && !isBlank(text[begin - 1]) &&
                                                  !isRightToLeft(text[begin - 1]) && !standsAlone(text[begin - 2]))))
            --begin;
        result += text.substr(begin, end - begin);
        end = begin;
    }
    return result;
}

std::string shown(std::string_view text, int digits) {
    std::u32string letters = stage::letters(text);
    std::replace_if(
        letters.begin(), letters.end(), [](char32_t c) { return c == '\n' || c == '\t' || c == '\r'; }, U' ');
    return stage::utf8(turnRound(shape(letters, digits)));
}

// The length of a tag and its end tag, if one of the four known tags begins here and is closed.
struct Tagged {
    std::size_t open = 0, inner = 0, end = 0;
};
Tagged taggedAt(std::string_view text) {
    constexpr std::array<std::pair<std::string_view, std::string_view>, 4> tags{
        {{"<b>", "</b>"}, {"<i>", "</i>"}, {"<size=", "</size>"}, {"<color=", "</color>"}}};
    for (const auto& [start, end] : tags) {
        if (!text.starts_with(start)) continue;
        const std::size_t open = text.find('>'), close = text.find(end);
        if (open != text.npos && close != text.npos && close > open) return {open + 1, close - open - 1, end.size()};
        stage::logOnce("a text has a tag without its end: " + std::string(text));
    }
    return {};
}

} // namespace

ZarifonCore::numCase ZarifonCore::digitsOf(std::string_view languageCode) {
    const Locale::Digits digits = Locale::of(languageCode).digits;
    return digits == Locale::Digits::Arabic ? ARABIC : digits == Locale::Digits::Persian ? PERSIAN : LATIN;
}

std::string ZarifonCore::CorrectString(std::string_view text, int numsFormat) {
    if (numsFormat < LATIN || numsFormat > URDU) numsFormat = LATIN;
    std::string result;
    while (!text.empty()) {
        std::string part;
        std::size_t length = 0;
        if (const Tagged tag = taggedAt(text); tag.open) {
            length = tag.open + tag.inner + tag.end;
            part = std::string(text.substr(0, tag.open)) + CorrectString(text.substr(tag.open, tag.inner), numsFormat) +
                   std::string(text.substr(tag.open + tag.inner, tag.end));
        } else {
            length = std::min(text.find('<', 1), text.size());
            part = shown(text.substr(0, length), numsFormat);
        }
        result.insert(0, part);
        text.remove_prefix(length);
    }
    return result;
}

std::string ZarifonCore::CorrectWithLineWrapping(std::string_view text, const stage::Text& textComponent,
                                                 int numsFormat) {
    // Shaped letters are narrower than single ones, so the lines are broken with every word as it will be shown.
    const bool tagged = text.find('<') != text.npos;
    std::string words;
    std::vector<std::size_t> starts; // of each word, in `words` and in `text` by turns
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t end = std::min(text.find_first_of(" \n", at), text.size());
        const std::string_view word = text.substr(at, end - at);
        starts.insert(starts.end(), {words.size(), at});
        words += tagged ? std::string(word) : CorrectString(word, numsFormat);
        if (end < text.size()) words += text[end];
        at = end + 1;
    }
    stage::TextBlock block;
    block.setStyle(textComponent.style);
    block.setBox(textComponent.block().box());
    block.setText(words);

    const auto inReading = [&](std::size_t inWords) {
        for (std::size_t i = 0; i < starts.size(); i += 2)
            if (starts[i] >= inWords) return starts[i + 1];
        return text.size();
    };
    std::string result;
    const auto& lines = block.lines();
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const std::size_t begin = i ? inReading(lines[i].first) : 0;
        const std::size_t end = i + 1 < lines.size() ? inReading(lines[i + 1].first) : text.size();
        std::string_view line = text.substr(begin, end - begin);
        while (!line.empty() && (line.back() == ' ' || line.back() == '\n')) line.remove_suffix(1);
        if (i) result += '\n';
        result += CorrectString(line, numsFormat);
    }
    return result;
}

} // namespace abacoro
