// Does what a line of a play says, in the real app: touches, looks, waits, pictures.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Line.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/Node.h"

namespace robot {

inline constexpr float FrameTime = 1 / 60.f;

class RandomPlayer;

class Robot {
public:
    // What the lines print goes out through this.
    explicit Robot(std::function<void(const std::string&)> print);
    ~Robot();

    // Throws a Failure if the line does not hold, or the app has logged something that was not announced.
    void run(Line& line);
    // Every line of a file, up to the first that does not hold; the Failure names it.
    void play(const std::string& file);
    // At the end of a play: throws a Failure if something was announced and has not been logged.
    void finish();
    // Lets app time pass, a sixtieth of a second after the other.
    void pass(float seconds);

private:
    using Check = std::function<std::string()>; // what is wrong, or nothing

    void carryOut(Line& line);
    void readLog();
    // Lets the app take in what has just been done, without any time passing.
    void settle();
    // Looks again after every frame for so many seconds, until the check holds.
    void expect(float patience, const Check& check);

    void tap(Line& line);
    void drag(Line& line);
    void hold(Line& line);
    void move(Line& line);
    void release(Line& line);
    void flick(Line& line);
    void second(Line& line);
    void wheel(Line& line);
    void press(Line& line);
    void repeat(const std::string& until, const std::function<void()>& act);
    void keyDown(Line& line);
    void keyUp(Line& line);
    void passGate(Line& line);
    void roam(Line& line);
    void roamed(Line& line);
    void see(Line& line);
    void gone(Line& line);
    void apart(Line& line);
    void rightOf(Line& line);
    void heard(Line& line);
    void unheard(Line& line);
    void quiet(Line& line);
    void called(Line& line);
    void uncalled(Line& line);
    void key(Line& line);
    void fact(Line& line);
    void size(Line& line);
    void picture(Line& line);
    void strip(Line& line);
    void tree(Line& line);
    void compare(Line& line, std::string_view word);

    std::string missing(const std::string& text, const std::vector<std::string>& record,
                        std::map<std::string, std::size_t>& checked,
                        bool (*fits)(const std::string& entry, const std::string& text));
    std::string notCalled(const std::string& text); // each is empty if it has been since it was last asked for
    std::string notHeard(const std::string& clip);

    stage::Vec2 takePlace(Line& line, stage::Node** node = nullptr);
    void putDown(Line& line);
    void moveOn(Line& line, float seconds, bool slowsDown);
    void lift();
    stage::SdlPainter& painter();
    void paint();
    void save(const std::string& file);

    std::function<void(const std::string&)> print_;
    std::unique_ptr<stage::SdlPainter> paints_;
    std::unique_ptr<RandomPlayer> player_;
    int finger_ = 0;                  // the one that the line is about
    std::map<int, stage::Vec2> down_; // where the fingers are that touch the screen
    double owed_ = 0;                 // seconds that did not fill a frame yet
    // How much of the record was there when a text was last found in it.
    std::map<std::string, std::size_t> heardBefore_, calledBefore_;
    std::vector<std::string> announced_; // parts of log lines that are still to come
};

// For lines and for options alike.
// Has the app do something by one of its own words; fails with what it says is wrong.
void ask(std::string_view word, const std::string& about);
void setFact(const std::string& name, const std::string& value);
void setSize(const std::string& text); // "1024x768"
// A device key: a whole number if it looks like one, unless it stands in quotes.
void setKey(const std::string& name, const std::string& value);

} // namespace robot
