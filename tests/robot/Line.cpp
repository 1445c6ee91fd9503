#include "Line.h"

#include <charconv>

namespace robot {

std::string Word::text() const {
    std::string result;
    for (std::size_t i = 0; i < raw.size(); ++i) {
        if (raw[i] == '\\' && i + 1 < raw.size() && raw[i + 1] == '"')
            result += raw[++i];
        else if (raw[i] != '"')
            result += raw[i];
    }
    return result;
}

std::optional<float> Word::number() const {
    float value = 0;
    const auto read = std::from_chars(raw.data(), raw.data() + raw.size(), value);
    if (read.ec != std::errc() || read.ptr != raw.data() + raw.size()) return {};
    return value;
}

Line::Line(std::string text) : all(std::move(text)) {
    const auto isBlank = [this](std::size_t i) { return all[i] == ' ' || all[i] == '\t' || all[i] == '\r'; };
    for (std::size_t i = 0; i < all.size();) {
        if (isBlank(i)) {
            ++i;
            continue;
        }
        if (all[i] == '#') {
            all.resize(i);
            break;
        }
        const std::size_t begin = i;
        for (bool quoted = false; i < all.size() && (quoted || !isBlank(i)); ++i) {
            if (all[i] == '\\' && i + 1 < all.size())
                ++i;
            else if (all[i] == '"')
                quoted = !quoted;
        }
        words.push_back({all.substr(begin, i - begin), begin});
    }
    trim();
    whole = all;
}

void Line::trim() { all.resize(all.find_last_not_of(" \t\r") + 1); }

const Word& Line::take(const char* what) {
    if (atEnd()) throw Failure{std::string(what) + " is missing"};
    return words[next++];
}

bool Line::takeIf(std::string_view keyword) {
    if (atEnd() || words[next].raw != keyword) return false;
    ++next;
    return true;
}

bool Line::atPoint() const { return next + 1 < words.size() && words[next].number() && words[next + 1].number(); }

std::string Line::takeRest(const char* what) {
    const Word& first = take(what);
    const bool isOneWord = atEnd();
    next = words.size();
    if (isOneWord && first.raw.size() > 1 && first.raw.front() == '"' && first.raw.back() == '"') return first.text();
    return all.substr(first.begin);
}

std::optional<float> Line::takeSeconds() {
    if (words.size() < next + 2 || words[words.size() - 2].raw != "in") return {};
    const auto seconds = words.back().number();
    if (!seconds) return {};
    all.resize(words[words.size() - 2].begin);
    words.resize(words.size() - 2);
    trim();
    return seconds;
}

void Line::finish() const {
    if (!atEnd()) throw Failure{"does not understand \"" + all.substr(words[next].begin) + "\""};
}

} // namespace robot
