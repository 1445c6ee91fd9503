// What Tovik and Mirel do in the shop when nobody tells them: each clip that ends is followed by another.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game/Speech.h"
#include "stage/figure/Figure.h"

namespace abacoro::racefishshop::shopping {

// Tovik beside the vending machine, with the sounds that he makes there.
class Shopper {
public:
    explicit Shopper(Component& owner) : owner_(owner), speech_(owner) {}

    void attend(Figure& tovik);
    void letGo() { tovik_ = nullptr; }

    void likeTheAnswer();
    void likeTheItem();
    void sayNo();

private:
    void act(std::string_view clip);
    void soundWith(const std::string& clip);
    Routine exclaim(std::string clip, std::string line);
    void goOnAfter(const std::string& clip);

    Component& owner_;
    Speech speech_;
    Ref<Figure> tovik_;
    int IdelCount_Tk = 0;
    std::size_t pastimes_ = 0, refusals_ = 0, encouragements_ = 0; // so far
    std::vector<std::string> lstTovikWrongAnim{"Saying_No", "Saying_No_1", "Saying_No_2"};
};

// The two at the counter. They react only while they have nothing else to do.
class CounterFigures {
public:
    void attend(Component& owner, Figure& tovik, Figure& mirel);

    void watchItem();
    void nodAtMoney();
    bool refuseMoney(); // whether Mirel was free to
    void countNotes();

private:
    // Standing about: "Idle", now and then "Idle_EB", and after every second of those a thought.
    struct Standing {
        int idles = 0, looks = 0;
        std::string_view after(std::string_view clip, std::string_view thought);
    };
    void tovikAfter(const std::string& clip);
    void mirelAfter(const std::string& clip);

    Ref<Figure> tovik_, mirel_;
    Standing tovikStands_, mirelStands_;
    int sideIdles_ = 0;
};

} // namespace abacoro::racefishshop::shopping
