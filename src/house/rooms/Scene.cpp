#include "house/rooms/Scene.h"

#include <algorithm>

namespace abacoro::house {
namespace {

// How long the role takes.
float begin(const Role& role, const Node& room) {
    Figure& figure = role.who == "Tovik" ? CharacterManager::tovik() : room.need<Figure>(role.who);
    figure.playInTurn(role.clips);
    float length = 0;
    for (const std::string& clip : role.clips) length += figure.length(clip);
    return length;
}

} // namespace

Scene operator+(Scene first, const Scene& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

Routine playScene(Ref<Node> room, Scene scene) {
    for (const Beat& beat : scene) {
        const float length = begin(beat.roles.front(), *room);
        std::for_each(beat.roles.begin() + 1, beat.roles.end(), [&](const Role& role) { begin(role, *room); });
        if (beat.line) CharacterManager::sound().speak(beat.line);
        const float wait = beat.cutAfter > 0 ? beat.cutAfter : length;
        co_await seconds(wait);
    }
}

} // namespace abacoro::house
