#include "core/navigation/WindowTransition.h"

#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {

namespace {
const ComponentType<WindowTransition> type{"WindowTransition"};

constexpr float AboveTheScreen = 1200, Seconds = 0.4f, Dark = 0.75f;
} // namespace

void WindowTransition::read(const Attributes& a) {
    dropSeconds = a.number("dropSeconds", dropSeconds);
    doAnimateOnSpawn = a.yes("doAnimateOnSpawn", doAnimateOnSpawn);
    doAnimateOnDespawn = a.yes("doAnimateOnDespawn", doAnimateOnDespawn);
    doShowOpacityOnSpawn = a.yes("doShowOpacityOnSpawn", doShowOpacityOnSpawn);
    doShowOpacityOnDespawn = a.yes("doShowOpacityOnDespawn", doShowOpacityOnDespawn);
    RemoveOnDespawn = a.yes("RemoveOnDespawn", RemoveOnDespawn);
}

void WindowTransition::OnWindowSpawn() {
    if (doShowOpacityOnSpawn && imgBlackBG) fadeTo(*imgBlackBG, Dark, Seconds);
    if (!doAnimateOnSpawn) return;
    WindowContent->setAnchored({WindowContent->anchored().x, AboveTheScreen});
    moveLocalYTo(*WindowContent, 0, dropSeconds).ease(Ease::Linear);
}

void WindowTransition::OnWindowDespawn() {
    if (doShowOpacityOnDespawn && imgBlackBG) fadeTo(*imgBlackBG, 0, Seconds);
    if (!doAnimateOnDespawn) return remove();
    moveLocalYTo(*WindowContent, AboveTheScreen, Seconds).ease(Ease::Linear).then([this] { remove(); });
}

void WindowTransition::remove() {
    if (RemoveOnDespawn)
        node().destroy();
    else
        node().setActive(false);
}

bool OnWindowSpawned(Node& window) {
    WindowTransition* transition = window.get<WindowTransition>();
    if (transition) transition->OnWindowSpawn();
    return transition;
}

bool OnWindowDepawned(Node* window) {
    WindowTransition* transition = window ? window->get<WindowTransition>() : nullptr;
    if (!transition) return false;
    StackManager::Instance().PopScreeen();
    transition->OnWindowDespawn();
    return true;
}

} // namespace abacoro
