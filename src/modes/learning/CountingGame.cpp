#include "modes/learning/CountingGame.h"

#include <algorithm>

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/game/ParticleSpawner.h"
#include "modes/learning/Places.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::learning {
namespace {

const ComponentType<CountingGame> type{"CountingGame"};

// What there is to count: its name as a clip of the voice, and the colours of the two numbers of a sum.
struct ThingKind {
    const char* name;
    Color first, second;
};
constexpr Color rgb(unsigned code) {
    return {float(code >> 16) / 255.f, float(code >> 8 & 255) / 255.f, float(code & 255) / 255.f};
}
constexpr ThingKind Kinds[] = {
    {"t-shirt", rgb(0xe06dfe), rgb(0xff2869)},     {"Pots", rgb(0x2fcfff), rgb(0x95ef14)},
    {"Teddy Bears", rgb(0xf468fd), rgb(0xff4491)}, {"Shoes", rgb(0xf98727), rgb(0x2fd1ff)},
    {"Flowers", rgb(0xa2fa46), rgb(0xfb2f64)},     {"Bow", rgb(0x4ae4fe), rgb(0xf57df8)},
    {"Locks", rgb(0xff6b15), rgb(0xfe5898)},       {"Balls", rgb(0x94ef18), rgb(0xf7188f)},
    {"Diamonds", rgb(0xf471ff), rgb(0x62c5ff)},    {"Fan", rgb(0xfb6c34), rgb(0x4eb1f5)},
    {"chocolate", rgb(0xfe792e), rgb(0x90f51d)},   {"Birds", rgb(0xe24e70), rgb(0xfe63fd)},
    {"IceCreams", rgb(0x26c9ff), rgb(0xfd4674)},   {"Caterpillars", rgb(0x13ffe2), rgb(0x9feb33)},
    {"Fishes", rgb(0xfb519a), rgb(0xfd7c1e)},      {"Hat", rgb(0x3ffffd), rgb(0xfd7c1e)},
    {"Umbrellas", rgb(0xf84080), rgb(0x32daff)},   {"Balls", rgb(0x4cef24), rgb(0xff5d23)},
    {"Butterflies", rgb(0xce8bfc), rgb(0x42d0f6)}, {"Gifts", rgb(0x41dffa), rgb(0x5ff62b)},
};

constexpr float SideBoardRests = 375, SideBoardGone = 1000;
constexpr float LargestThing = 240;
constexpr Color Cream{1, 0.96f, 0.86f};
constexpr float GroupGap = 14; // between the two groups of a sum
constexpr Vec2 Border{36, 40}; // between things and the edge of their paper
constexpr float RestAfterTap = 5, RestAfterAll = 3;

} // namespace

// ---- the board

Routine CountingGame::showBoard(bool isReplay) {
    things_.clear();
    NumberCount = 0;
    if (!isReplay) chooseThings();
    if (kind().sign == '+') {
        part(0).getInChildren<Text>()->style.color = Kinds[thingKind_].first;
        part(2).getInChildren<Text>()->style.color = Kinds[thingKind_].second;
    }
    speech.effect("SlideSound");
    moveXTo(*board().find("BlackBoard"), SideBoardRests, 0.7f).ease(Ease::OutCubic);
    co_await QuizGame::showBoard(isReplay);
    co_await takeAway();
}

// Sums take the next kind of thing each time, also from one visit to the next. In a subtraction the first number
// decides, and the things lie in another way.
void CountingGame::chooseThings() {
    static int RandomImageNumber = 0;
    if (kind().sign == '+') {
        thingKind_ = RandomImageNumber;
        RandomImageNumber = (RandomImageNumber + 1) % int(std::size(Kinds));
    } else {
        thingKind_ = questions.first() - 1;
        variant_ = variant_ % 5 + 1;
    }
}
const char* CountingGame::announcement() const { return Kinds[thingKind_].name; }

Routine CountingGame::showThings() {
    const Vec2 room = board().find("GameplayBoard/BottomPanel")->rect().size();
    const int first = questions.first(), second = questions.second();
    if (kind().sign == '-') {
        const std::string picture = "Texture/MatchObject/21/" + std::to_string(first);
        co_await layOut("LeftPanel", {0, 0, room.x, room.y}, Cream, first, picture, LargestThing);
        co_return;
    }
    // Both groups get the room that they need, and things of one size.
    const float share = shareOfFirst(first, second, room - Vec2{GroupGap, 0}, LargestThing);
    const Rect left{0, 0, (room.x - GroupGap) * share, room.y};
    const Rect right{left.w + GroupGap, 0, room.x - left.w - GroupGap, room.y};
    const float size = std::min(placeThings(first, left.size() - Border, LargestThing).size,
                                placeThings(second, right.size() - Border, LargestThing).size);
    const std::string picture = "Texture/GamePlay/MinMax/" + std::to_string(thingKind_ + 1);
    co_await layOut("LeftPanel", left, mix(Color{}, Kinds[thingKind_].first, 0.2f), first, picture, size);
    co_await layOut("RightPanel", right, mix(Color{}, Kinds[thingKind_].second, 0.2f), second, picture + "_1", size);
}

// A sheet of paper unrolls, and the things hop onto it.
Routine CountingGame::layOut(const char* panel, Rect area, Color color, int count, std::string picture, float largest) {
    const Ref<Node> paper = board().find("GameplayBoard/BottomPanel")->find(panel);
    paper->setSize(area.size());
    paper->setAnchored(area.middle());
    speech.effect("SlideSound");
    paper->get<Picture>()->tint = color;
    paper->setActive(true);
    paper->setScale({paper->scale().x, 0});
    co_await scaleYTo(*paper, 1, 0.25f).ease(Ease::OutBack);
    const Places places = placeThings(count, area.size() - Border, largest, variant_);
    for (const Places::Place& place : places.places) {
        Node& thing = *spawn("Templates/GamePlay/Thing", *paper);
        things_.push_back({thing});
        thing.setName("Object_" + std::to_string(things_.size()));
        thing.setAnchored(place.at);
        thing.setTurn(place.turn);
        thing.setSize({places.size, places.size});
        thing.find("Face")->get<Picture>()->setImage(picture);
        popUp(thing);
        co_await seconds(0.12f);
    }
}

// The last ones of a subtraction.
Routine CountingGame::takeAway() {
    if (kind().sign == '+') co_return;
    for (int i = questions.first() - 1; i >= questions.result(); --i) {
        Thing& thing = things_[std::size_t(i)];
        thing.isTakenAway = true;
        fadeTo(*thing.node, 0.3f, 0.4f);
        scaleTo(*thing.node, 0.85f, 0.4f);
        co_await seconds(0.12f);
    }
}

// ---- counting

void CountingGame::tapped(Node& hit) {
    if (hit.isInside(result())) return pulseThings();
    const auto thing = std::find_if(things_.begin(), things_.end(),
                                    [&](const Thing& one) { return one.node && hit.isInside(*one.node); });
    if (thing == things_.end()) return QuizGame::tapped(hit);
    if (!thing->isTakenAway && !thing->isCounted) count(*thing);
}

void CountingGame::count(Thing& thing) {
    InputController::DisableInputForDelay(0.5f);
    ISObjectClicked = thing.isCounted = true;
    ++NumberCount;
    speech.sayNumber(NumberCount);
    ArabicLanguageController::showNumber(*thing.node->find("ParentNumber/Number_text")->get<Text>(), NumberCount);
    trigger(*thing.node, "toy_select");
    ParticleSpawner::Instance().Spawn("toy_select", *thing.node);
    if (kind().sign == '+') tovik().MotivateAnimation(NumberCount);
    restAfter(NumberCount == questions.result() ? RestAfterAll : RestAfterTap);
}

// Then counting begins at one again.
void CountingGame::restAfter(float pause) {
    cancelCalls("CallingReset");
    call("CallingReset", pause, [this] {
        NumberCount = 0;
        for (Thing& thing : things_)
            if (std::exchange(thing.isCounted, false) && thing.node) trigger(*thing.node, "toy_idole");
    });
}

void CountingGame::pulseThings() {
    InputController::DisableInputForDelay(0.8f);
    for (const Thing& thing : things_)
        if (!thing.isTakenAway) trigger(*thing.node, thing.isCounted ? "PulseCounted" : "Pulse");
}

// ---- the answer

DragGame::Drop CountingGame::judge(Piece& piece) {
    const Drop drop = QuizGame::judge(piece);
    if (drop == Drop::Right) restAfter(0.7f);
    // For sums it is enough to have found out where numbers go.
    if (drop == Drop::Wrong && kind().sign == '+') rememberPlayed();
    return drop;
}

// First a hand taps the things, as long as the child has not tried it; then the right number calls.
Routine CountingGame::hint() {
    if (HintCount++ % 2 == 0 && !ISObjectClicked)
        co_await hand.pointAt(things_.front().node);
    else
        co_await QuizGame::hint();
}

Routine CountingGame::clearBoard() {
    speech.effect("SlideSound");
    Node& sideBoard = *board().find("BlackBoard");
    moveXTo(sideBoard, SideBoardGone, 0.7f).ease(Ease::InBack).then([&sideBoard] { sideBoard.setActive(false); });
    for (const Thing& thing : things_) {
        if (!thing.isTakenAway) trigger(*thing.node, "PuzzleComplete");
        co_await seconds(0.05f);
    }
    co_await seconds(0.4f);
}

} // namespace abacoro::learning
