// A frame that shows its pictures in turn, and plays its sounds in turn, at notices of the machine beside it:
//
//     <ChangeSpriteOnEvent object="Photo_Frame/Photo1" pictures="Texture/House/a; Texture/House/b" clips="PhotoFlip"/>
//
// "NextPicture" changes the picture, "PlayClip" plays the next sound. The first picture is the one shown at first.
#include "house/rooms/CharacterManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::house {
namespace {

class ChangeSpriteOnEvent : public Component {
protected:
    void read(const Attributes& attributes) override {
        Object = attributes.text("object");
        lstofImages = listOf(attributes, "pictures");
        Clip = listOf(attributes, "clips");
    }
    void created() override {
        machine_->notice.subscribe(*this, [this](const std::string& notice) {
            if (notice == "NextPicture" && !lstofImages.empty())
                node().need<Picture>(Object).setImage(lstofImages[++CurrentIndex % lstofImages.size()]);
            if (notice == "PlayClip" && !Clip.empty())
                CharacterManager::sound().playOnce(Clip[played_++ % Clip.size()]);
        });
    }

private:
    Child<Machine> machine_{this, ""};
    std::string Object;
    std::vector<std::string> lstofImages, Clip;
    std::size_t CurrentIndex = 0, played_ = 0;
};
const ComponentType<ChangeSpriteOnEvent> type{"ChangeSpriteOnEvent"};

// For a frame that does nothing else at a tap.
class PhotoButton : public Component {
protected:
    void created() override {
        node().need<Button>().clicked.subscribe(*this, [this] { CharacterManager::ChangeSpriteOnButtonClick(node()); });
    }
};
const ComponentType<PhotoButton> buttonType{"PhotoButton"};

} // namespace
} // namespace abacoro::house
