// Marks a screen that waits in the main scene, hidden, instead of being made when it is opened.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Template.h"

namespace abacoro {

class PrespawedScreen : public Component {
public:
    void read(const Attributes& attributes) override { isScreen = attributes.yes("isScreen", isScreen); }
    Node* open(float blockSeconds);

    bool isScreen = true; // a full screen: what lies below it is hidden until it goes

protected:
    void deactivated() override;

private:
    Ref<Node> hidden_;
    bool isLifted_ = false; // its order is the stack's doing, not its template's
};

} // namespace abacoro
