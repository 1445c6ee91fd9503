#include "core/navigation/HomeCues.h"

#include "core/navigation/GameUIController.h"

namespace abacoro {

Node* HomeCues::button(std::string_view name) {
    const Ref<Node>& hub = GameUIController::Instance().MainMenu;
    Node* found = hub ? hub->findDeep(name) : nullptr;
    return found && found->isShown() ? found : nullptr;
}

} // namespace abacoro
