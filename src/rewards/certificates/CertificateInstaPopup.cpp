// A word to grown-ups on what to do with a certificate. Nothing opens it.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

class CertificateInstaPopup : public Component {
protected:
    void created() override {
        back_->clicked.subscribe(*this, [] {
            if (!InputController::canInput()) return;
            AudioManager::Instance().PlayButtonClickSound();
            StackManager::Instance().OnBackButtonPressed(false);
        });
    }

private:
    Child<Button> back_{this, "WindowContent/btnClose"};
};

const ComponentType<CertificateInstaPopup> type{"CertificateInstaPopup"};

} // namespace
} // namespace abacoro::rewards
