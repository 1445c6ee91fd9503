#include "modes/puzzles/additup/Block.h"

#include "base/Rgb.h"
#include "content/locale/ArabicLanguageController.h"
#include "modes/puzzles/additup/Honeycomb.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Particles.h"

namespace abacoro::puzzles::additup {
namespace {

const ComponentType<Block> type{"AddItUpBlock"};

constexpr float FontIncrease = 20;
constexpr float PopSeconds = 0.2f, BeeComesIn = 0.4f, BeeLeavesIn = 0.7f;
constexpr Vec2 BeeComesFrom{90, 70}, BeeLeavesTo{-150, 130};

struct Look {
    const char* picture;
    Color outline, blast;
};
constexpr std::array<Look, Colours> Looks{{{"Texture/AddItUp/Orange", rgb(188, 76, 0), rgb(255, 136, 57)},
                                           {"Texture/AddItUp/Red", rgb(198, 50, 61), rgb(254, 97, 108)},
                                           {"Texture/AddItUp/Pink", rgb(203, 52, 178), rgb(255, 107, 231)},
                                           {"Texture/AddItUp/Purple", rgb(112, 64, 221), rgb(152, 106, 255)},
                                           {"Texture/AddItUp/Green", rgb(0, 139, 1), rgb(0, 229, 130)},
                                           {"Texture/AddItUp/Blue", rgb(0, 100, 159), rgb(0, 159, 255)}}};

} // namespace

void writeNumber(Text& text, int number) { ArabicLanguageController::showNumber(text, number, FontIncrease); }

void Block::prepare(int value, int colour) {
    const Look& look = Looks.at(std::size_t(colour));
    stopTweens(node());
    node().setScale(0);
    machine_->trigger("NewIdle");
    picture_->setImage(look.picture);
    number_->style.outline = look.outline;
    writeNumber(*number_, value);
    bee_->setActive(false);
    blast_->setActive(false);
    blast_->need<Particles>().tint = look.blast;
}

void Block::popIn() {
    node().catchesTouches = button->interactable = true;
    scaleTo(node(), 1, PopSeconds).ease(Ease::OutBack);
}

void Block::select() {
    machine_->trigger("Select");
    stopTweens(*bee_);
    bee_->setActive(true);
    bee_->setOpacity(0);
    bee_->setAnchored(perch_ + BeeComesFrom);
    fadeTo(*bee_, 1, BeeComesIn / 2);
    moveTo(*bee_, perch_, BeeComesIn);
}

void Block::deselect() {
    machine_->trigger("Deselect");
    sendBeeOff();
}

void Block::refuse() {
    machine_->trigger("Wrong");
    sendBeeOff();
}

void Block::burst() {
    node().catchesTouches = button->interactable = false;
    machine_->trigger("Right");
    blast_->setActive(true);
    sendBeeOff();
}

void Block::sendBeeOff() {
    moveTo(*bee_, perch_ + BeeLeavesTo, BeeLeavesIn).ease(Ease::InQuad);
    fadeTo(*bee_, 0, BeeLeavesIn / 2).delay(BeeLeavesIn / 2).thenHide();
}

void Block::fillWithHoney() { machine_->trigger("Honey"); }
void Block::drain() { scaleTo(node(), 0, PopSeconds).ease(Ease::InBack); }

} // namespace abacoro::puzzles::additup
