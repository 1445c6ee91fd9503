#include "modes/puzzles/crossmath/Block.h"

#include <map>

#include "base/Rgb.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"

namespace abacoro::puzzles::crossmath {
namespace {

const ComponentType<Block> type{"CrossMathBlock"};

const Color colorDefaultTxt = rgb(0, 55, 86), colorWrongTxt = rgb(255, 49, 49);
const std::map<std::string, std::string> Signs{
    {"+", "Texture/CrossMath/plus"}, {"-", "Texture/CrossMath/minus"}, {"=", "Texture/CrossMath/equals"}};

} // namespace

void Block::showFace(const std::string& face) {
    face_->setImage(face);
    for (Node* part : {&sign_->node(), &number_->node(), &*question_, &*strike_}) part->setActive(false);
}

void Block::show(const std::string& symbol) {
    button_->interactable = node().catchesTouches = false;
    if (Signs.contains(symbol)) {
        showFace("Texture/CrossMath/block_sign");
        sign_->setImage(Signs.at(symbol));
        sign_->node().setActive(true);
    } else {
        showFace("Texture/CrossMath/block_number");
        ArabicLanguageController::showNumber(*number_, symbol);
        number_->style.color = colorDefaultTxt;
        number_->node().setActive(true);
    }
}

void Block::showBlank(bool isAsked) {
    showFace("Texture/CrossMath/imgEmpty");
    question_->setActive(isAsked);
}

void Block::showWrong(int number) {
    showBlank(false);
    ArabicLanguageController::showNumber(*number_, number);
    number_->style.color = colorWrongTxt;
    number_->node().setActive(true);
    strike_->setActive(true);
    machine_->trigger("Wrong");
}

void Block::showRight(int number) {
    show(std::to_string(number));
    machine_->trigger("Right");
    ParticleSpawner::Instance().Spawn("Right_Particle", node());
}

void Block::showSolved() {
    face_->setImage("Texture/CrossMath/imgCorrect");
    machine_->trigger("Solved");
}

} // namespace abacoro::puzzles::crossmath
