// Shows the whole picture of a puzzle. Attribute: puzzle, the picture's name in "Texture/PuzzleImages".
#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

class PrevieScreen : public Component {
public:
    void read(const Attributes& attributes) override { PuzzleName = attributes.text("puzzle"); }

protected:
    void started() override {
        BackgroundImage->setImage("Texture/PuzzleImages/" + PuzzleName);
        BackgroundImage->takeImageSize();
        closeAtTap(*close_);
    }

private:
    Child<Picture> BackgroundImage{this, "WindowContent/BackgroundImage"};
    Child<Button> close_{this, "WindowContent/btn_Close"};
    std::string PuzzleName;
};

const ComponentType<PrevieScreen> type{"PrevieScreen"};

} // namespace
} // namespace abacoro
