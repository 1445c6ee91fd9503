// The trolley with its three places, and Tovik who pushes it.
#pragma once

#include "base/Stage.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::racefishshop::shopping {

class Trolley : public Component {
public:
    Figure& tovik() const { return *tovik_; }
    // The wheels turn as far as it goes.
    Tween rollTo(float x, float seconds);
    // The sound of wheels and steps, until it is hushed.
    void rattle(const SoundClip* clip);
    void hush() { sound_->stop(); }

    Node& basket() const { return *basket_; }
    Node& bagPlace() const { return *bagPlace_; }
    // The item sinks into one of the free places. 0.2 s.
    Routine take(Ref<Node> item);
    // Null if there is none.
    Node* firstItem() const;
    Node* itemAt(const Node& hit) const;

private:
    Child<Figure> tovik_{this, "Tovik"};
    Child<SoundSource> sound_{this, ""};
    Child<Node> basket_{this, "ObjectContainer"}, bagPlace_{this, "BagPlace"};
    Child<Node> wheels_[4]{
        {this, "img_wheel_1"}, {this, "img_wheel_2"}, {this, "img_wheel_1back"}, {this, "img_wheel_2back"}};
};

} // namespace abacoro::racefishshop::shopping
