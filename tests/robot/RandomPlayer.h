// A child with two fingers who tries everything, and now and then a grown-up who helps. It knows no screen: it touches
// what is in reach, most of all what it has seldom touched. The same seed gives the same play.
//
// It throws a Failure as soon as the app logs a line, or a screen has no way home.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <random>
#include <set>
#include <string>

#include "Controls.h"

namespace robot {

class Robot;

class RandomPlayer {
public:
    explicit RandomPlayer(Robot& robot);

    // Plays for so many seconds of app time, goes home at intervals, and ends at home.
    void roam(float seconds);
    // Opens every screen that it has not seen yet by its name, and roams there.
    void roamUnseen(float secondsEach);

    // For a template that is only a part of a screen: opens it, and closes it by the back key.
    void glimpse(const std::string& part);

    // The templates in all folders "Templates/UIScreens" of which nothing was on the screen yet.
    std::vector<std::string> unseen() const;
    const std::set<std::string>& seen() const { return seen_; }
    const std::map<std::string, int>& rounds() const { return rounds_; } // how often each game has offered Next
    const std::deque<std::string>& lastActs() const { return acts_; }

    std::function<void()> draw;                   // if set, it is called now and then
    std::function<void(const std::string&)> tell; // if set, it hears of every act

private:
    struct Stroke {
        bool isDown = false;
        stage::Vec2 from, to;
        double began = 0, arrives = 0, ends = 0;
    };

    // ---- time and chance
    void step();
    void pass(float seconds);
    float between(float least, float most);
    bool chance(float of) { return between(0, 1) < of; }
    template <class List> const auto& oneOf(const List& list) { return list[dice_() % std::size(list)]; }
    stage::Vec2 anywhere();

    // ---- acts
    void act();
    void touch();
    const Control& leastTried(const std::vector<Control>& controls);
    std::optional<stage::Vec2> homeOf(const Control& control);
    stage::Vec2 goalAmong(const std::vector<Control>& controls);
    void stroke(int finger, stage::Vec2 from, stage::Vec2 to, float seconds, float rests = 0);
    void letGo();
    void pressKey();
    void disturb();
    void helpAsGrownUp();
    void betweenOutings();
    void perform(const std::string& line); // of a play
    void note(const std::string& act);

    // ---- where it is
    void look();
    void goHome();
    bool tryWayOut();

    Robot& robot_;
    std::mt19937 dice_;
    Stroke fingers_[2];
    std::map<std::string, int> tried_, rounds_;
    std::set<std::string> seen_;
    std::deque<std::string> acts_;
    bool wantsGame_ = false; // on this outing
    bool offeredNext_ = false;
    int logged_ = 0;
    std::map<std::string, double> printsAt_; // on each screen
    double drawsAt_ = 0;
};

} // namespace robot
