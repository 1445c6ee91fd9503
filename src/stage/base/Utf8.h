// Letters of UTF-8 texts.
#pragma once

#include <string>
#include <string_view>

namespace stage {

// The letter that begins at `at`, which moves behind it. A broken byte reads as U+FFFD.
inline char32_t nextLetter(std::string_view text, std::size_t& at) {
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const unsigned first = byte(at++);
    if (first < 0x80) return first;
    const int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (!more || first >= 0xF8) return 0xFFFD;
    char32_t letter = first & (0x3Fu >> more);
    for (int i = 0; i < more; ++i) {
        if ((byte(at) & 0xC0) != 0x80) return 0xFFFD;
        letter = letter << 6 | (byte(at++) & 0x3F);
    }
    return letter;
}

inline std::u32string letters(std::string_view text) {
    std::u32string all;
    for (std::size_t at = 0; at < text.size();) all += nextLetter(text, at);
    return all;
}

inline void append(std::string& text, char32_t letter) {
    if (letter < 0x80) {
        text += char(letter);
    } else if (letter < 0x800) {
        text += char(0xC0 | letter >> 6);
        text += char(0x80 | (letter & 0x3F));
    } else if (letter < 0x10000) {
        text += char(0xE0 | letter >> 12);
        text += char(0x80 | (letter >> 6 & 0x3F));
        text += char(0x80 | (letter & 0x3F));
    } else {
        text += char(0xF0 | letter >> 18);
        text += char(0x80 | (letter >> 12 & 0x3F));
        text += char(0x80 | (letter >> 6 & 0x3F));
        text += char(0x80 | (letter & 0x3F));
    }
}

inline std::string utf8(std::u32string_view letters) {
    std::string text;
    for (const char32_t letter : letters) append(text, letter);
    return text;
}

} // namespace stage
