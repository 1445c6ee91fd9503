// Lets a popup drop in from above while the screen behind it darkens, and the way back.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

class WindowTransition : public Component {
public:
    void read(const Attributes& attributes) override;

    void OnWindowSpawn();
    void OnWindowDespawn(); // removes the screen when it is out of sight

    float dropSeconds = 0.4f;
    bool doAnimateOnSpawn = true;
    bool doAnimateOnDespawn = false;
    bool doShowOpacityOnSpawn = true;
    bool doShowOpacityOnDespawn = true;
    bool RemoveOnDespawn = true; // else it is hidden and can be opened again

private:
    void remove();

    Child<Node> WindowContent{this, "WindowContent"};
    Child<Node> imgBlackBG{this, "imgBlackBG", Need::Optional};
};

// The opening and closing of a screen that has a WindowTransition; false for one without. Closing takes the top off
// the screen stack at once, and the screen itself when it is out of sight.
bool OnWindowSpawned(Node& window);
bool OnWindowDepawned(Node* window);

} // namespace abacoro
