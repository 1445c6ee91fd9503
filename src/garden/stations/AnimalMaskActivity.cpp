// The animal masks. Three visits use each mask once: the cow first, the other two in any order.
#include "base/Bag.h"
#include "garden/BackGroundMoving.h"
#include "garden/stations/Station.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr Vec2 Stage{-170, -70};
constexpr float RiderScale = 0.92f;

// Each says who it is, and then makes its noise.
struct Animal {
    std::string_view mask, hello, noise;
};
constexpr Animal Animals[]{
    {"Cow", "Animal/Tk_1Mooo I am a cow", "Animal/Tk_2Mooo_Mooo"},
    {"Pig", "Animal/Tk_1oinky oinky here comes pig", "Animal/Tk_2oinky oinky"},
    {"Ducky", "Animal/Tk_1Quack Quack here comes", "Animal/Tk_2Quack Quack"},
};

struct Line {
    std::string_view event, toviks, mirels;
};
constexpr Line Lines[]{
    {"Game/Piecewick/Animal/1Mooo I am a cow", "Mooo_I_am_a_cow", "Mx_Mooo_I_am_a_cow"},
    {"Game/Piecewick/Animal/2Mooo_Mooo", "Mooo_Mooo", "Mx_Mooo_Mooo"},
    {"Game/Piecewick/Animal/1oinky oinky here comes pig", "oinky_oinky_here_comes_pig",
     "Mx_oinky_oinky_here_comes_pig"},
    {"Game/Piecewick/Animal/2oinky oinky", "oinky_oinky", "Mx_oinky_oinky"},
    {"Game/Piecewick/Animal/1Quack Quack here comes", "Quack_Quack_here_comes", "Mx_Quack_Quack_here_comes"},
    {"Game/Piecewick/Animal/2Quack Quack", "Quack_Quack", "Mx_Quack_Quack"},
};

class AnimalMaskActivity : public Station {
protected:
    Routine act() override {
        const Animal animal = nextAnimal();
        mask_ = stand_->need(animal.mask);
        mask_->setActive(false);
        seat(node(), Stage, RiderScale, order() + 1);
        co_await play(animal.hello);
        co_await play(animal.noise);
    }

    void onClipEvent(const std::string& event) override {
        for (const Line& line : Lines)
            if (event == line.event) sound(line.toviks, line.mirels);
    }

    void tidy(bool) override {
        sound("Ball_Appear_1");
        mask_->setActive(true);
        mask_->setScale(0);
        scaleTo(*mask_, 1, 0.25f).ease(Ease::OutBack);
    }

private:
    Animal nextAnimal() { return visits_++ % std::size(Animals) == 0 ? Animals[0] : AnimalSelectablelst.drawForShow(); }

    Child<Node> stand_{this, "Stand"};
    Ref<Node> mask_;
    Bag<Animal> AnimalSelectablelst{{Animals[1], Animals[2]}};
    std::size_t visits_ = 0;
};

const ComponentType<AnimalMaskActivity> type{"AnimalMaskActivity"};
const Registered<GardenPiece> piece{{.place = 4080, .path = "Templates/Garden/AnimalMasks"}};

} // namespace
} // namespace abacoro::garden
