// "garden-bags": draws from all bags of the garden's sounds in turn, two rounds of each. Every round has to bring
// each clip of its bag once, and none of another bag.
#include <map>
#include <set>

#include "garden/AudioControlNewCC.h"
#include "stage/base/Probe.h"

namespace abacoro::garden {
namespace {

const std::map<std::string, std::size_t> Sizes{
    {"Balloonpop", 4},        {"PianoActivity", 8},       {"BathTubActivity", 5},   {"Mx_BathTubSounds", 5},
    {"SkateRampActivity", 5}, {"Mx_SkateBoardSounds", 5}, {"TovikpickUpSounds", 5}, {"Mx_pickUpSounds", 5}};

std::string drawAll(std::string_view) {
    std::map<std::string, std::vector<std::string>> drawn;
    for (std::size_t turn = 0; turn < 16; ++turn)
        for (const auto& [bag, size] : Sizes) {
            if (turn >= 2 * size) continue;
            AudioControlNewCC::Instance().SetRandomAudioFromList(bag);
            sounds().advance(0);
            drawn[bag].push_back(sounds().record().back());
        }
    for (const auto& [bag, clips] : drawn) {
        const auto half = clips.begin() + long(Sizes.at(bag));
        const std::set<std::string> first(clips.begin(), half), second(half, clips.end());
        if (first.size() != Sizes.at(bag) || first != second) return bag + " does not bring each clip once";
    }
    return {};
}

const Probe bags{"garden-bags", drawAll};

} // namespace
} // namespace abacoro::garden
