// The pause overlay.
#include "core/display/ResolutionDetector.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

class PauseOverlay : public Component {
protected:
    void created() override {
        resume_->clicked.subscribe(*this, [] { ResolutionDetector::Instance().ResumeGame(); });
    }

private:
    Child<Button> resume_{this, "btn_Resume"};
};

const ComponentType<PauseOverlay> type{"GamePause"};

} // namespace
} // namespace abacoro
