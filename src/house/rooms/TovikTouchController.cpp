// In the house a poke breaks off whatever Tovik is doing.
#include "house/Pokes.h"
#include "house/rooms/TovikRoomAnimations.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/scene/Template.h"

namespace abacoro::house {
namespace {

class TovikTouchController : public Pokes {
protected:
    bool mayBePoked() const override { return TovikRoomAnimations::Instance().TovikRoomItemsClickble; }

    void CallAnimationClip(const std::string& clip, std::string_view line) override {
        TovikRoomCharacterAnimations::Instance().breakOff();
        CharacterManager::tovik().play(clip);
        CharacterManager::sound().speak(line);
    }
};
const ComponentType<TovikTouchController> type{"TovikTouchController"};

} // namespace
} // namespace abacoro::house
