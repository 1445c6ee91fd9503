#include "Cues.h"

#include <map>

#include "stage/figure/Figure.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::studio {
namespace {

constexpr float PopSeconds = 0.4f, LeapHeight = 110;

using Words = std::vector<std::string>;

// A name behind the verb; it may hold blanks.
std::string nameIn(const Words& words) {
    std::string name;
    for (std::size_t i = 2; i < words.size(); ++i) name += (name.empty() ? "" : " ") + words[i];
    return name;
}
Vec2 placeIn(const Words& words) { return {numberAt(words, 2), numberAt(words, 3)}; }
// Of "… in 1.5" at the end.
float secondsIn(const Words& words) {
    if (words[words.size() - 2] != "in") throw std::runtime_error("it must end in \"in SECONDS\"");
    return numberAt(words, words.size() - 1);
}

void play(Node& node, const Words& words) { node.need<Figure>().playInTurn({nameIn(words), "Idle"}, true); }

void leap(Node& node, const Words& words) {
    valueTo(node, 0, 1, secondsIn(words), [&node, from = node.anchored(), to = placeIn(words)](float t) {
        node.setAnchored(mix(from, to, t) + Vec2{0, 4 * LeapHeight * t * (1 - t)});
    }).ease(Ease::Linear);
}

void pop(Node& node, const Words&) {
    const Vec2 whole = node.scale();
    node.setScale(0);
    node.setActive(true);
    scaleTo(node, whole, PopSeconds).ease(Ease::OutBack);
}

void shrink(Node& node, const Words&) { scaleTo(node, 0.f, PopSeconds).ease(Ease::InBack).thenHide(); }

const std::map<std::string, void (*)(Node&, const Words&)> Verbs{
    {"plays", play},
    {"loops", [](Node& n, const Words& w) { n.need<Figure>().play(nameIn(w), true); }},
    {"does", [](Node& n, const Words& w) { n.need<Machine>().play(nameIn(w)); }},
    {"goes", [](Node& n, const Words& w) { moveTo(n, placeIn(w), secondsIn(w)).ease(Ease::Linear); }},
    {"glides", [](Node& n, const Words& w) { moveTo(n, placeIn(w), secondsIn(w)).ease(Ease::InOutSine); }},
    {"drops", [](Node& n, const Words& w) { moveTo(n, placeIn(w), secondsIn(w)).ease(Ease::OutBounce); }},
    {"leaps", leap},
    {"pops", pop},
    {"shrinks", shrink},
    {"bounces",
     [](Node& n, const Words&) {
         punchScale(n, {0.22f, 0.22f}, PopSeconds, 3);
     }},
    {"appears", [](Node& n, const Words&) { n.setActive(true); }},
};

// "camera X Y ZOOM", at once or "in" some seconds.
void moveCamera(Node& set, const Words& words) {
    const float zoomBefore = set.scale().x, zoom = numberAt(words, 3);
    const Vec2 before = -set.anchored() / zoomBefore, middle{numberAt(words, 1), numberAt(words, 2)};
    const auto look = [=, &set](float t) {
        // The breadth of the view changes evenly, so its edges stay between those at both ends: inside the set.
        const float now = 1 / mix(1 / zoomBefore, 1 / zoom, t);
        set.setScale(now);
        set.setAnchored(-mix(before, middle, t) * now);
    };
    stopTweens(set);
    if (words.size() == 4)
        look(1);
    else
        valueTo(set, 0, 1, secondsIn(words), look).ease(Ease::InOutSine);
}

} // namespace

void follow(const Cue& cue, Node& set) try {
    const Words& words = cue.words;
    if (words.size() < 2) throw std::runtime_error("who does what?");
    if (words[0] == "camera") return moveCamera(set, words);
    const auto verb = Verbs.find(words[1]);
    if (verb == Verbs.end()) throw std::runtime_error("nobody knows what \"" + words[1] + "\" means");
    Node* node = set.find(words[0]);
    if (!node) node = set.findDeep(words[0]);
    if (!node) throw std::runtime_error("there is no \"" + words[0] + "\" in this shot");
    verb->second(*node, words);
} catch (const std::exception& fault) {
    throw std::runtime_error(cue.place + ": " + fault.what());
}

} // namespace abacoro::studio
