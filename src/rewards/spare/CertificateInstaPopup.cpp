// A word to grown-ups on what to do with a certificate. Nothing opens it.
#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/scene/Template.h"

namespace abacoro::rewards {
namespace {

class CertificateInstaPopup : public Component {
protected:
    void created() override { closeAtTap(*back_); }

private:
    Child<Button> back_{this, "WindowContent/btnClose"};
};

const ComponentType<CertificateInstaPopup> type{"CertificateInstaPopup"};

} // namespace
} // namespace abacoro::rewards
