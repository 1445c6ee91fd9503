#include "stage/base/Probe.h"

#include <map>

namespace stage {

namespace {
std::map<std::string, Probe::Answer, std::less<>>& answers() {
    static std::map<std::string, Probe::Answer, std::less<>> all;
    return all;
}
} // namespace

Probe::Probe(std::string_view word, Answer answer) { answers()[std::string(word)] = std::move(answer); }

const Probe::Answer* Probe::find(std::string_view word) {
    const auto found = answers().find(word);
    return found == answers().end() ? nullptr : &found->second;
}

} // namespace stage
