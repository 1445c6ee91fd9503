#include "house/rooms/Resident.h"

#include "base/Lists.h"
#include "house/rooms/CharacterManager.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {
const ComponentType<Resident> type{"Resident"};

// How long a scene has to go on with its next clip.
constexpr float RestsAfter = 0.15f;
} // namespace

void Resident::read(const Attributes& attributes) {
    isPet = attributes.yes("pet");
    idles_ = listOf(attributes, "idles");
    sounds_ = listOf(attributes, "sounds");
    if (idles_.empty()) idles_ = {"Idle", "Idle", "Idle_EB"};
}

void Resident::created() {
    figure->clipCompleted.subscribe(*this, &Resident::onCompleted);
    figure->clipEvent.subscribe(*this, &Resident::onEvent);
    figure->clipStarted.subscribe(*this, [this](const std::string&) { cancelCalls("rest"); });
    rest();
}

void Resident::rest() { figure->play(idles_.front()); }

void Resident::onCompleted(const std::string& clip) {
    if (has(idles_, clip))
        figure->play(idles_[idled_++ % idles_.size()]);
    else
        call("rest", RestsAfter, [this] { rest(); });
}

void Resident::onEvent(const std::string&, const std::string& event) {
    for (const std::string_view entry : sounds_) {
        const std::size_t sign = entry.find('=');
        if (entry.substr(0, sign) == event)
            CharacterManager::sound().playOnce(sign == entry.npos ? entry : entry.substr(sign + 1));
    }
}

} // namespace abacoro::house
