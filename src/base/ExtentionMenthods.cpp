#include "base/ExtentionMenthods.h"

#include <charconv>

namespace abacoro::ExtentionMenthods {

namespace {
template <class Number> Number parsed(std::string_view text, Number fallback) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : fallback;
}
} // namespace

int TryParseInt(std::string_view Value, int defaultValueToReturn) { return parsed(Value, defaultValueToReturn); }
float TryParseFloat(std::string_view Value, float defaultValueToReturn) { return parsed(Value, defaultValueToReturn); }

void ResetRect(Node& node) {
    node.setLocal({0, 0});
    node.setScale(1);
    node.setSize({0, 0});
}

} // namespace abacoro::ExtentionMenthods
