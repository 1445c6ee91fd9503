// "rampage 10": two fingers tap all over the house for so many minutes, now wildly, now with a rest. Nobody may freeze,
// no two may speak at once, and Tovik must be free again and again; then the back key has to lead out.
// "rampage 10 silent": nothing may sound, either.
// "theme TovikValentine": the season of the screens that open from here on.
#include <algorithm>
#include <map>
#include <random>
#include <set>

#include "data/ConstantData.h"
#include "house/rooms/TovikRoomAnimations.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/base/Probe.h"

namespace abacoro::house {
namespace {

constexpr float Frame = 1 / 30.f, LongestClip = 12, LongestBusy = 45; // seconds

class Rampage : public Component {
public:
    // What went wrong, if anything.
    std::string play(float minutes) {
        const std::vector<Figure*> figures = node().allInChildren<Figure>();
        for (Figure* figure : figures) {
            const auto moves = [this, figure](const std::string&) { movedAt_[figure] = now(); };
            moves({});
            figure->clipStarted.subscribe(*this, moves);
            figure->clipCompleted.subscribe(*this, moves);
        }
        std::set<PresentRoom> visited;
        for (double end = now() + minutes * 60, freeAt = now(); now() < end;) {
            step();
            visited.insert(TovikRoomAnimations::Instance().TovikState);
            if (TovikRoomCharacterAnimations::Instance().isFree()) freeAt = now();
            if (now() - freeAt > LongestBusy) return "Tovik is never free again";
            const auto speaks = [](const Figure* one) { return sounds().voiceOf(one->figure()).has_value(); };
            if (std::ranges::count_if(figures, speaks) > 1) return "two speak at once";
            for (Figure* figure : figures)
                if (figure->isActive() && now() - movedAt_[figure] > LongestClip)
                    return figure->figure() + " is frozen in " + std::string(figure->current());
        }
        return visited.size() == 3 ? "" : "a room was not visited";
    }

    // As an impatient child would.
    static bool leavesByBackKey() {
        for (const double end = now() + LongestBusy; now() < end && TovikRoomAnimations::existing();) {
            world().input.keyDown("Back");
            world().step(Frame);
            world().input.keyUp("Back");
            world().step(Frame);
        }
        return !TovikRoomAnimations::existing();
    }

private:
    static double now() { return world().clock.game; }
    float between(float least, float most) { return mix(least, most, float(dice_() % 1000) / 1000); }

    void step() {
        const bool rests = int(now()) % 90 > 55;
        for (int finger = 0; finger < 2 && !rests; ++finger) {
            if (dice_() % 8 != 0) continue;
            const float half = world().canvasSize().x / 2;
            world().input.press(finger, {between(-half, half), between(-320, 190)}); // below the ways out
            world().step(Frame);
            world().input.release(finger);
        }
        TovikRoomAnimations& rooms = TovikRoomAnimations::Instance();
        if (rooms.TovikState != PresentRoom::TovikRoom && dice_() % 500 == 0) rooms.OnCloseButtonPressed(nullptr);
        world().step(Frame);
    }

    std::mt19937 dice_ = world().stream("rampage");
    std::map<const Figure*, double> movedAt_;
};

const Probe rampage{"rampage", [](std::string_view how) -> std::string {
                        Node* house = world().find("TovikRoomRewamp");
                        if (!house) return "the house is not open";
                        const std::size_t heard = sounds().record().size();
                        const std::string wrong = house->add<Rampage>().play(std::stof(std::string(how)));
                        const bool wasLoud = how.ends_with("silent") && sounds().record().size() > heard;
                        if (wasLoud) return sounds().record().back() + " was heard";
                        if (!wrong.empty()) return wrong;
                        return Rampage::leavesByBackKey() ? "" : "the back key does not lead out";
                    }};

const Probe theme{"theme", [](std::string_view name) -> std::string {
                      const std::map<std::string_view, Themes> seasons{
                          {"TovikRoomHalloween", Themes::TovikRoomHalloween},
                          {"TovikRoomChristmas", Themes::TovikRoomChristmas},
                          {"TovikValentine", Themes::TovikValentine}};
                      if (!seasons.contains(name)) return "the house has nothing for this theme";
                      ConstantData::ActiveTheme = seasons.at(name);
                      return {};
                  }};

} // namespace
} // namespace abacoro::house
