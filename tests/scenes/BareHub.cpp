// A home screen with nothing but one button, which opens the small game.
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

using namespace abacoro;

namespace {

class BareHub : public Component {
protected:
    void created() override {
        GameUIController::Instance().MainMenu = node();
        StackManager::Instance().PushScreen(&node());
        play_->clicked.subscribe(*this, [this] {
            GameUIController::Instance().press(play_->node(), 0.2f,
                                               [] { StackManager::Instance().SpawnUIScreen("SmallGame"); });
        });
    }

private:
    Child<Button> play_{this, "Play"};
};

const ComponentType<BareHub> type{"BareHub"};

} // namespace
