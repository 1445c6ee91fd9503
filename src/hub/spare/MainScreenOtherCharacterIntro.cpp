// Tansa or Gorvo looks in over an edge of the home screen, says who that is, and goes. The turns of the introductions
// have only Tovik and Mirel; a play calls the others with `introduce Cat Bottom_Left`.
#include <algorithm>

#include "hub/MainMenu.h"
#include "stage/base/Probe.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {

constexpr const char *Entry = "_Entry", *Intro = "_Intro_Updated_Final"; // behind the friend's name
constexpr float EntryAfter = 0.5f, MoveSeconds = 0.3f;

struct Place {
    std::string_view name;
    float scale, turn;
    bool fromTheSide; // else from below
};
constexpr Place Places[] = {
    {"Main_Left", 1, -45, true}, {"Bottom_Left", 0.8f, 0, false}, {"Bottom_Right", 0.9f, 0, false}};
constexpr float Leaning = 85, Below = -370, Risen = -50;

class MainScreenOtherCharacterIntro : public Component {
public:
    void startCharacterAnimation(const std::string& charName, const Place& place) {
        currentCharName = charName;
        figure_->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
            HubVoice& voice = *node().getInParents<HubVoice>();
            if (event == currentCharName + "_Lipsing") voice.speak(currentCharName + "_Sound");
            if (event == currentCharName + "_Smiling") voice.speak(currentCharName + "_laugh_Sound");
        });
        node().setScale(place.scale);
        node().setAnchored(place.fromTheSide ? Vec2{outOfSight(node()), 0} : Vec2{0, Below});
        start(introduce(place));
    }

private:
    Routine introduce(Place place) {
        const Vec2 hidden = node().anchored();
        co_await seconds(EntryAfter);
        turnTo(node(), place.turn, MoveSeconds).ease(Ease::OutSine);
        moveTo(node(), place.fromTheSide ? hidden + Vec2{Leaning, 0} : Vec2{0, Risen}, MoveSeconds).ease(Ease::OutSine);
        co_await perform(Entry);
        co_await perform(Intro);
        co_await perform(Entry);
        turnTo(node(), 0, MoveSeconds).ease(Ease::InSine);
        co_await moveTo(node(), hidden, MoveSeconds).ease(Ease::InSine);
        node().destroy();
    }
    Waiting perform(const char* step) { return figure_->playToEnd(currentCharName + step); }

    Child<Figure> figure_{this, ""};
    std::string currentCharName;
};

const ComponentType<MainScreenOtherCharacterIntro> type{"MainScreenOtherCharacterIntro"};

const Probe introduce{"introduce", [](std::string_view about) -> std::string {
                          const std::string name(about.substr(0, about.find(' ')));
                          const auto place =
                              std::ranges::find(Places, about.substr(about.rfind(' ') + 1), &Place::name);
                          if (place == std::end(Places)) return "no such place";
                          HubLife& life = *MainMenu::Instance().node().getInChildren<HubLife>();
                          Node* guest = spawn("Templates/Hub/Spare/" + name, life.node());
                          if (!guest) return "no such friend";
                          life.characterBehindTree(*guest, place->name);
                          guest->need<MainScreenOtherCharacterIntro>().startCharacterAnimation(name, *place);
                          return {};
                      }};

} // namespace
} // namespace abacoro::hub
