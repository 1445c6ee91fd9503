/*
 * Moves figures through their clips in small steps of time and measures the notices, points and
 * poses that come of it. Tests of the rules write their clips into a FigureData in memory; those
 * that use figures which ship open Resources first and close it at the end. A FigurePlayer adds
 * what lasts from frame to frame, such as queue, voice and placed points, whereas poseAt asks a
 * clip directly for one moment. A FigureStance turns a pose into limbs that can be measured, and
 * distance() compares two of them to tell whether one clip can follow another.
 */
#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "Aids.h"
#include "stage/device/Resources.h"
#include "stage/figure/Figure.h"
#include "stage/figure/FigurePlayer.h"
#include "stage/scene/World.h"

using namespace stage;

namespace {

// A figure without a picture is enough for everything that games rely on.
struct Scene {
    // The lengths decide the times in the cases below: Walk ends at 0.4 seconds and Sit at 2. Wave
    // has one event in its middle and one exactly at its end, to show that an event at the end
    // still comes before the completion.
    std::shared_ptr<const FigureData> data = std::make_shared<FigureData>(FigureData::Files{.own = {{"own.clips", R"(
clip Wave
    length 1
    event 0.5 Hi
    event 1 Bye
clip Walk/To a tree
    length 0.4
clip Sit
    length 2
)"}}});
    FigurePlayer player{data};
    std::string log;

    Scene() {
        player.notice = [this](const FigureNotice& n) {
            // The kind is used as an index, so the signs must stand in the order of the
            // enumerators. An event adds its name after a colon, as in "*Wave:Hi", and the space
            // at the end separates the notices.
            log += std::string(1, "+.!*"[int(n.kind)]) + n.clip + (n.event.empty() ? "" : ":" + n.event) + " ";
            // A copy is called, so that a handler may replace onNotice while it runs. The log is
            // written first and thus shows the notice before anything that the handler sets off.
            if (const auto then = onNotice) then(n);
        };
    }
    std::function<void(const FigureNotice&)> onNotice;
    void run(float seconds) {
        // Rounded to whole frames, since 0.2f * 60 may come out just below 12 and would lose a
        // frame if it were cut off.
        for (int i = 0; i < int(std::lround(seconds * 60)); ++i) player.advance(1.f / 60);
    }
};

using Kind = FigureNotice::Kind;

// "+" started, "." completed, "!" interrupted, "*" event.
TEST(Figure, NoticesComeInTheirOrder) {
    struct Case {
        const char* rule;
        std::function<void(Scene&)> play;
        const char* notices;
        const char* current;
    };
    const Case cases[] = {
        {"a clip runs once and is held",
         [](Scene& s) {
             // Written in small letters, while the log and current() show the name as the clip has
             // it: names are found whatever their case. Of the 3 seconds only the first is played;
             // afterwards Wave is held without a further notice.
             s.player.play("wave");
             s.run(3);
         },
         "+Wave *Wave:Hi *Wave:Bye .Wave ", "Wave"},
        {"a loop completes at the end of every pass",
         [](Scene& s) {
             s.player.play("walk/to a TREE", true);
             // Passes of 0.4 seconds end at 0.4 and 0.8, so one second has two completions and a
             // third pass that is still running. A new pass of a loop is not noticed as a start.
             s.run(1);
         },
         "+Walk/To a tree .Walk/To a tree .Walk/To a tree ", "Walk/To a tree"},
        {"setting over a running clip interrupts it first",
         [](Scene& s) {
             s.player.play("Wave");
             s.run(0.2f);
             s.player.play("Sit");
         },
         "+Wave !Wave +Sit ", "Sit"},
        {"a held clip counts as well",
         [](Scene& s) {
             s.player.play("Walk/To a tree");
             s.run(1);
             s.player.play("Sit");
         },
         "+Walk/To a tree .Walk/To a tree !Walk/To a tree +Sit ", "Sit"},
        {"clearing first interrupts nothing",
         [](Scene& s) {
             s.player.play("Wave");
             // Once cleared, there is no current clip that the next play could interrupt, so no
             // "!" comes.
             s.player.clear();
             s.player.play("Sit");
         },
         "+Wave +Sit ", "Sit"},
        {"the new clip wins whatever the handler of the interruption plays, and the notice comes once",
         [](Scene& s) {
             // The handler runs in the middle of play("Sit") and does its worst: it clears, starts
             // a loop and queues another clip. None of this may leave a trace, neither a second
             // interruption nor a start of Wave, nor may the queued Wave follow when Sit ends
             // after 2 of the 2.5 seconds.
             s.onNotice = [&](const FigureNotice& n) {
                 if (n.kind != Kind::Interrupted) return;
                 s.player.clear();
                 s.player.play("Wave", true);
                 s.player.queue("Wave");
             };
             s.player.play("Wave");
             s.player.play("Sit");
             s.run(2.5f);
         },
         "+Wave !Wave +Sit .Sit ", "Sit"},
        {"what is queued follows the end of the pass, without an interruption",
         [](Scene& s) {
             s.player.play("Walk/To a tree", true);
             s.player.queue("Sit");
             s.player.queue("Wave");
             // Walk ends its pass at 0.4 and Sit at 2.4, which leaves 0.3 seconds of Wave, too few
             // for its first event at 0.5. Though Walk loops, it makes way at the end of the pass
             // because something is queued.
             s.run(2.7f);
         },
         "+Walk/To a tree .Walk/To a tree +Sit .Sit +Wave ", "Wave"},
        {"queued behind a held clip it starts at once",
         [](Scene& s) {
             s.player.play("Walk/To a tree");
             s.run(1);
             s.player.queue("Sit");
         },
         "+Walk/To a tree .Walk/To a tree +Sit ", "Sit"},
        {"a handler starts the next clip from inside the end",
         [](Scene& s) {
             s.onNotice = [&](const FigureNotice& n) {
                 // Clears before it plays, because the completed clip is still held and would
                 // otherwise be interrupted. The clip that follows Sit is Wave, and the one that
                 // follows Walk is Sit.
                 if (n.kind == Kind::Completed) s.player.clear(), s.player.play(n.clip == "Sit" ? "Wave" : "Sit");
             };
             s.player.play("Walk/To a tree");
             s.run(2.6f);
         },
         "+Walk/To a tree .Walk/To a tree +Sit .Sit +Wave ", "Wave"},
        {"a clip taken off inside an event is over",
         [](Scene& s) {
             s.onNotice = [&](const FigureNotice& n) {
                 if (n.kind == Kind::Event) s.player.clear();
             };
             // As a loop Wave would go on for 3 passes. Taken off at 0.5 it sends neither Bye nor
             // a completion, and the rest of that frame must not touch it either.
             s.player.play("Wave", true);
             s.run(3);
         },
         "+Wave *Wave:Hi ", ""},
        {"handlers leave while they are called",
         [](Scene& s) {
             // The handler removes the very function that is calling it. The clip goes on unheard,
             // which is why it is still current although the log ends with its start.
             s.onNotice = [&](const FigureNotice&) { s.player.notice = nullptr; };
             s.player.play("Wave");
             s.run(3);
         },
         "+Wave ", "Wave"},
        {"an unknown clip changes nothing",
         [](Scene& s) {
             s.player.play("Wave");
             // The refusal must come before the running clip is interrupted, or the log would show
             // "!Wave". A length of 0 is the answer for a name that is not there.
             EXPECT_FALSE(s.player.play("Fly"));
             EXPECT_EQ(s.player.length("Fly"), 0);
         },
         "+Wave ", "Wave"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.rule);
        // Each case has a scene of its own, as the log, the handler and the player's queue would
        // carry over.
        Scene scene;
        c.play(scene);
        EXPECT_EQ(scene.log, c.notices);
        EXPECT_EQ(scene.player.current(), c.current);
    }
}

TEST(Figure, LongStepsLoseNoTime) {
    Scene scene;
    scene.player.play("Walk/To a tree", true);
    scene.player.advance(1.3f);
    scene.player.queue("Sit");
    scene.player.advance(0.4f);
    EXPECT_EQ(scene.log, "+Walk/To a tree .Walk/To a tree .Walk/To a tree .Walk/To a tree .Walk/To a tree +Sit ");
}

// Chains one clip to the next, as the games do.
class Dancer : public Component {
public:
    // Needs the Figure on the same node already, so the Figure must be added before the Dancer.
    void created() override {
        figure = node().get<Figure>();
        figure->clipCompleted.subscribe(*this, &Dancer::next);
        figure->play("Clapping");
    }
    // Called from inside the end of a clip, and starts the other of the two at once. The names in
    // finished therefore take turns, beginning with Clapping.
    void next(const std::string& clip) {
        finished.push_back(clip);
        figure->play(clip == "Clapping" ? "Saying_No" : "Clapping");
    }
    Ref<Figure> figure;
    std::vector<std::string> finished;
};

TEST(Figure, StandsStillWhileItsNodeIsHidden) {
    ASSERT_TRUE(Resources::open());
    Node& node = world().canvas().addChild("Tovik");
    node.add<Figure>().setFigure("Tovik");
    Dancer& dancer = node.add<Dancer>();
    // Leaves Clapping shortly before its end. If hidden time counted, the 10 seconds that follow
    // would complete it many times over.
    pass(1.5f);
    node.setActive(false);
    pass(10);
    EXPECT_TRUE(dancer.finished.empty());
    node.setActive(true);
    pass(0.4f);
    EXPECT_TRUE(dancer.finished.empty()) << "it goes on where it was";
    // Clapping has had 1.9 seconds so far and ends within the next 0.3. Adding the length of
    // Saying_No brings that to its end too, and Clapping has started again.
    pass(0.3f + dancer.figure->length("Saying_No"));
    EXPECT_EQ(dancer.finished, (std::vector<std::string>{"Clapping", "Saying_No"}));
    EXPECT_EQ(dancer.figure->current(), "Clapping");
    node.destroy();
    Resources::close();
}

TEST(Figure, CommonClipsTakeThePrefixAndAreMirrored) {
    const auto data = std::make_shared<FigureData>(FigureData::Files{
        {"Mirel.figure", "prefix Mx"},
        {{"Fishing.props", "part rod 0 0 10 10 0 0 10 10\ntip rod 200 -100"}},
        {{"common.clips", "clip Fish/*_Left\n arm left out in=0\n lean in=0\n prop rod left in=0\n"
                          "clip Fish/*_Right\n like Fish/*_Left mirrored\nclip Idle\n length 1"}},
        {{"a.clips", "clip Idle\n length 2"}, {"b.clips", "\nclip idle\n length 3\nclip Hop\n hopp"}}});
    // The first clip of a name among the figure's own files wins, whatever the case of the
    // letters, so Idle lasts 2 and not 3. That it also replaces the common Idle of length 1 is no
    // fault. Lines count from 1 and include the empty one with which b.clips begins.
    EXPECT_EQ(data->faults(), (std::vector<std::string>{"b.clips:2: idle is written already in a.clips:1",
                                                        "b.clips:5: no such motion in: hopp"}));
    EXPECT_EQ(data->clip("Idle")->length, 2);

    // Nothing is painted here.
    const auto point = [&](const char* clip, const char* name) {
        FigurePose pose;
        FigureHands things;
        data->clip(clip)->apply(0.5f, pose, things);
        // The things in the hands are filled in by the same call that fills the pose, and both are
        // needed: "rod" is a point of a thing, not of the body.
        return data->look().point(name, pose, things).value();
    };
    // The tip is written 200 to the side of where the rod is held, so the point must be far from
    // the hand and not in it.
    EXPECT_GT(point("Fish/Mx_Left", "rod").x, point("Fish/Mx_Left", "leftHand").x + 100);
    // Mirroring turns x around and swaps left and right. The left hand of one clip is therefore
    // compared with the right hand of the other, while the rod and the head keep their names.
    for (const auto& [one, other] : {std::pair{"rod", "rod"}, {"head", "head"}, {"leftHand", "rightHand"}})
        EXPECT_LT(length(point("Fish/Mx_Left", one) * Vec2{-1, 1} - point("Fish/Mx_Right", other)), 0.1f) << one;
}

// Every line of every clip that ships is understood.
TEST(Figure, ClipsAreWellWritten) {
    ASSERT_TRUE(Resources::open());
    Resources::openBuiltPacks();
    const std::vector<std::string> figures = Resources::list("Figures", ".figure");
    EXPECT_FALSE(figures.empty());
    for (const std::string& file : figures) {
        // Cuts "Figures/" with its 8 letters from the front and ".figure" with its 7 from the end:
        // of the 20 letters in "Figures/Tovik.figure", the 5 from position 8 remain.
        const auto figure = figureNamed(file.substr(8, file.size() - 15));
        ASSERT_TRUE(figure) << file;
        for (const std::string& fault : figure->faults()) ADD_FAILURE() << file << ": " << fault;
        EXPECT_TRUE(figure->clip("Idle")) << file;
    }
    Resources::close();
}

// How far the limbs and the head of a figure are from where they were, in the units of its drawings, and how much its
// face has changed, on the same scale.
float distance(FigurePose a, FigurePose b) {
    const FigureStance one(a, {}), other(b, {});
    const auto apart = [&](Vec2 p, Vec2 q) { return length(one.whole(p) - other.whole(q)); };
    // A point 200 above the origin of the skull moves when the head tilts, even if the neck stays
    // where it is.
    float most = std::max(apart(one.neck, other.neck), apart(one.skull({0, 200}), other.skull({0, 200})));
    for (const Side side : BothSides) {
        const std::size_t i = std::size_t(side);
        // The lids have no distance of their own, so they are weighted: a change of 0.3 counts as
        // 12 units, just the limit that ClipsJoin allows. The largest difference decides, so many
        // small ones never add up.
        most = std::max({most, apart(one.arms[i].middle(), other.arms[i].middle()),
                         apart(one.legs[i].foot({}), other.legs[i].foot({})),
                         40 * std::abs(a.eye(side).lid - b.eye(side).lid)});
    }
    return std::max({most, 40 * std::abs(a.mouthOpen - b.mouthOpen), 40 * std::abs(a.lookX - b.lookX),
                     40 * std::abs(a.lookY - b.lookY)});
}

FigurePose poseAt(const FigureClip& clip, float time) {
    FigurePose pose;
    FigureHands hands;
    clip.apply(time, pose, hands);
    return pose;
}

// On the way into a gesture and out of it, an arm keeps an elbow and about its length, and nothing snaps.
TEST(Figure, ArmsBendAndNeverSnap) {
    for (const std::string line : {"arms up", "arms high", "arms carry", "arms out", "arms front", "arms eyes",
                                   "arms head", "arms cheek", "arms chin", "arms thumb", "clap", "wave", "point",
                                   "point up", "jump", "walk left", "run right", "hold x=400 y=250"}) {
        const FigureData data({.own = {{"", "clip Gesture\nlength 2\n" + line}}});
        ASSERT_TRUE(data.faults().empty()) << line;
        // Builds the stance anew for any moment, without a player. What is measured is thus the
        // clip alone, with nothing smoothed between frames.
        const auto armAt = [&](float time) { return FigureStance(poseAt(*data.clip("Gesture"), time), {}).arms[0]; };
        // So fine that even a fast gesture moves little from one step to the next, and whatever
        // still exceeds the limit is a jump.
        constexpr float Step = 0.002f;
        for (float time = Step; time < 2; time += Step) {
            const FigureStance::Arm now = armAt(time), before = armAt(time - Step);
            // From the shoulder to the far end of the forearm. A hand drawn out of reach would
            // stretch the arm, which may happen by about a third at most.
            ASSERT_LT(length(now.fore.back() - now.upper.front()), 1.35f * FigureStance::ArmLength) << line;
            ASSERT_LT(length(now.fore.front() - before.fore.front()), 16) << line << " at " << time;
            ASSERT_LT(length(now.middle() - before.middle()), 16) << line << " at " << time;
        }
        const FigureStance::Arm held = armAt(1);
        // At 1 second, in the middle of the clip, the gesture is held. The elbow must be more than
        // 20 units off the midpoint between shoulder and hand, or the arm would look like a stick.
        EXPECT_GT(length(held.fore.front() - (held.upper.front() + held.fore.back()) / 2), 20) << line;
    }
}

TEST(Figure, NoHandFlipsWithinAFrame) {
    ASSERT_TRUE(Resources::open());
    const auto tovik = figureNamed("Tovik");
    for (const char* clip : {"Intro/Tk_Jump_Jump_Jump_Kangaroo_R", "Intro/Tk_Woow_Pop_Bubble", "Intro/Tk_Peekaboo",
                             "Toy_Garden/Tk_Car_Drive_EB"}) {
        FigurePlayer player(tovik);
        ASSERT_TRUE(player.play(clip, false));
        const auto hand = [&] {
            // Passes the figure's own build, because its arms decide which way the hand points;
            // the tests that write their own clips do with an empty one.
            FigureHands things;
            return FigureStance(player.shown(things), tovik->look().build()).arms[1].handHeading();
        };
        float before = hand();
        for (int frame = 0; frame < 120; ++frame) {
            player.advance(1.f / 60);
            const float now = hand();
            // The remainder takes the shorter way round: from 359 to 1 degree is a turn of 2 and
            // not of 358.
            ASSERT_LT(std::abs(std::remainder(now - before, 360.f)), 25) << clip << " in frame " << frame;
            before = now;
        }
    }
    Resources::close();
}

TEST(Figure, TheMouthRestsWhenTheVoiceHasEnded) {
    FigurePlayer player(std::make_shared<FigureData>(FigureData::Files{.own = {{"", "clip Hello\nlength 3\ntalk"}}}));
    // Gives the range over which the mouth opens in the next 60 frames. It moves the player on, so
    // the calls below build on each other and their order matters.
    const auto movesBy = [&](bool speaks) { // within a second
        float least = 1, most = 0;
        for (int frame = 0; frame < 60; ++frame) {
            player.advance(1.f / 60);
            // Loud and silent for five frames each. Without a voice speak() is not called at all,
            // which is different from speaking with 0.
            if (speaks) player.speak(frame % 10 < 5 ? 1 : 0);
            FigureHands things;
            const float open = player.shown(things).mouthOpen;
            least = std::min(least, open), most = std::max(most, open);
        }
        return most - least;
    };
    player.play("Hello");
    EXPECT_GT(movesBy(false), 0.3f) << "without a voice";
    // Starts the clip over, as the three calls that follow need its full 3 seconds.
    player.play("Hello");
    EXPECT_GT(movesBy(true), 0.3f);
    // The mouth may still be open from the last loud frames, so this second is not measured. From
    // here on it must not fall back into the movement that it makes when there has never been a
    // voice.
    movesBy(false); // it closes
    EXPECT_LT(movesBy(false), 0.05f) << "the line is over";
}

TEST(Figure, HoldsOnWhileItWalksAndLeavesTheHookToCode) {
    ASSERT_TRUE(Resources::open());
    FigurePlayer player(figureNamed("Tovik"));
    player.play("Shoping_math/Tk_Walk_Left_Cart", true);
    // Steps of 0.13 seconds meet the gait at ever new moments. The hands must stay at the handle
    // of the cart, within 5 units, while the body goes up and down.
    for (int i = 0; i < 20; ++i) {
        player.advance(0.13f);
        EXPECT_LT(length(*player.point("hands") - Vec2{168, 252}), 5) << i;
    }

    // The base lies beneath whatever is played: Idle says nothing of a rod, so the rod remains as
    // the base has it.
    player.setBase("Fish/InTheBoat");
    player.play("Idle", true);
    player.advance(1);
    const Vec2 hook = *player.point("hook");
    // The y axis points up, so the hook hangs more than 200 units below the tip of the rod.
    EXPECT_LT(hook.y, player.point("rod")->y - 200) << "the rod stays in his hand in a clip that knows nothing of it";
    player.place("hook", Vec2{900, -400});
    EXPECT_LT(length(*player.point("hook") - Vec2{900, -400}), 60);
    // Gives the hook back to the clip. No time has passed since it was first measured, so it must
    // be at exactly the same point again.
    player.place("hook", std::nullopt);
    EXPECT_EQ(*player.point("hook"), hook);

    player.setBase("");
    player.play("M_M_B_2", true);
    for (const Vec2 onSlate : {Vec2{-250, 390}, Vec2{-230, 260}, Vec2{-270, 320}}) {
        player.place("chalk", onSlate);
        // The hand needs a moment to reach a new place, so the point is measured only after 0.45
        // seconds. The clip goes on meanwhile, and the body with it.
        player.advance(0.45f);
        EXPECT_LT(length(*player.point("chalk") - onSlate), 8) << "the hand goes along, whatever the body does";
        EXPECT_LT(length(*player.point("rightHand") - onSlate), 100);
    }
    Resources::close();
}

TEST(Figure, HangsFromWhatItIsHeldBy) {
    for (const std::string by : {"head", "hands", "feet"}) {
        const FigureData data({.own = {{"", "clip Hang\nlength 2\ndangle " + by}}});
        // Measured in the middle of the clip. Both points go through whole(), as the body may be
        // turned over: held by the feet, it has them more than 100 units above its belly.
        const FigureStance stance(poseAt(*data.clip("Hang"), 1), {});
        EXPECT_GT(stance.whole(*stance.point(by)).y, stance.whole(*stance.point("belly")).y + 100) << by;
    }
}

TEST(Figure, OnFourLegsPawsKeepToTheGround) {
    // The clip lasts 1 second and has no way in or out, so the time is also the share of the
    // motion that has passed.
    const auto stanceAt = [](const std::string& line, float time) {
        const FigureData data({.own = {{"", "clip Doing\nlength 1\n" + line + " in=0 out=0"}}});
        return FigureStance(poseAt(*data.clip("Doing"), time), {.isOnFours = true});
    };
    const auto isDown = [](const FigureStance::Leg& leg) { return std::abs(leg.foot({}).y - 26) < 4; };
    for (const char* line : {"sit", "rest", "crouch", "turn left"}) {
        const FigureStance stance = stanceAt(line, 0.5f);
        EXPECT_TRUE(std::ranges::all_of(stance.legs, isDown) && std::ranges::all_of(stance.forelegs, isDown)) << line;
    }
    // At a trot two paws across from each other carry it, and push the ground away behind it.
    for (const auto& [line, way] : {std::pair{"trot left times=1", 1.f}, {"trot right times=1", -1.f}}) {
        // Both moments lie in the same half of the one stride, while the same two paws carry the
        // body. Left is towards positive x, and way turns the signs so that both directions share
        // the checks.
        const FigureStance early = stanceAt(line, 0.15f), late = stanceAt(line, 0.35f);
        // The head is in front of the hips on the side to which it trots.
        EXPECT_GT(way * (late.point("head")->x - late.hips.x), 100) << line;
        EXPECT_TRUE(isDown(late.forelegs[1]) && isDown(late.legs[0])) << line;
        EXPECT_FALSE(isDown(late.forelegs[0]) || isDown(late.legs[1])) << line;
        // Points are relative to the body, which stays in place. A paw that stands on the ground
        // must therefore move backwards, here by more than 30 units in 0.2 seconds.
        EXPECT_LT(way * (late.point("rightHand")->x - early.point("rightHand")->x), -30) << line;
        EXPECT_LT(way * (late.point("leftFoot")->x - early.point("leftFoot")->x), -30) << line;
    }
}

TEST(Figure, TrailsBehindWhenItIsCarried) {
    ASSERT_TRUE(Resources::open());
    Node& node = world().canvas().addChild("Mirel");
    Figure& figure = node.add<Figure>();
    figure.setFigure("Mirel");
    // Carries the node 40 frames to one side, 480 units for a step of 12, and tells where the feet
    // have ended up. The node stays where it is afterwards, so the next call starts from there.
    const auto feetAfter = [&](const char* clip, float step) {
        figure.play(clip);
        for (int i = 0; i < 40; ++i) {
            // The node is moved first and the world stepped after it, so each frame sees a new
            // place.
            node.setLocal(node.local() + Vec2{step, 0});
            world().step(1 / 60.f);
        }
        // The point is relative to the node: with Idle it stays near 0 although the node has moved
        // 480 units.
        return figure.point("feet").x;
    };
    // The feet lag behind, so they are on the side from which the node came. The same clip carried
    // the other way must give the opposite sign, and a clip that does not hang stays unmoved.
    EXPECT_LT(feetAfter("Toy_Garden/Mx_Hanging_2", 12), -60);
    EXPECT_GT(feetAfter("Toy_Garden/Mx_Hanging_2", -12), 60);
    EXPECT_NEAR(feetAfter("Idle", 12), 0, 5);
    node.destroy();
    Resources::close();
}

// What follows one another in the games fits together; every other clip begins and ends at rest, or is a loop.
TEST(Figure, ClipsJoin) {
    constexpr float Unseen = 12; // less than a fiftieth of a figure's height
    struct Chain {
        const char* figure;
        std::vector<const char*> clips; // one follows the other, "" is rest
    };
    // A clip that stands twice in a row is a loop whose end must fit its own beginning. A chain
    // that does not begin with "" leaves its first pose unchecked, and a chain of one clip checks
    // nothing but still spares it the rule for the others below.
    const Chain chains[] = {
        {"Tovik", {"", "Dance_Pose", "Dance_Loop", "Dance_Loop", "Dance_Loop_EB", "Dance_Loop"}},
        {"Tovik", {"", "Skateboard_1", "Skateboard_2", "Skateboard_2", "Skateboard_3", ""}},
        {"Tovik",
         {"", "Word_Problem/Correct/Tk_N_Dance_Closed Hands_P", "Word_Problem/Correct/Tk_N_Dance_Closed Hands",
          "Word_Problem/Correct/Tk_N_Dance_Closed Hands", "Word_Problem/Correct/Tk_N_Dance_Closed Hands_R", ""}},
        {"Tovik",
         {"", "Word_Problem/Correct/Tk_N_Dance_Front hand_P", "Word_Problem/Correct/Tk_N_Dance_Front hand",
          "Word_Problem/Correct/Tk_N_Dance_Front hand", "Word_Problem/Correct/Tk_N_Dance_Front hand_R", ""}},
        {"Tovik",
         {"", "Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T_P", "Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T",
          "Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T", "Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T_R", ""}},
        {"Tovik",
         {"", "Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02_P",
          "Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02", "Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02",
          "Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02_R", ""}},
        {"Tovik",
         {"", "Intro/Tk_Jump_Jump_Jump_Kangaroo_P", "Intro/Tk_Jump_Jump_Jump_Kangaroo_Loop",
          "Intro/Tk_Jump_Jump_Jump_Kangaroo_Loop", "Intro/Tk_Jump_Jump_Jump_Kangaroo_R", ""}},
        {"Tovik", {"", "M_M_B_1", "M_M_B_2", "M_M_B_2"}},
        {"Tovik", {"", "M_M_B_4", "M_M_B_3", "M_M_B_3"}},
        {"Tovik", {"Swing", "Swing", "Swing_EB", "Swing_Hi", "Swing"}},
        {"Tovik",
         {"", "Common/Walk/Tk_Idle_To_Walk_Left", "Common/Walk/Tk_Walk_Left", "Common/Walk/Tk_Walk_Left",
          "Common/Walk/Tk_Walk_Left_R", ""}},
        {"Tovik", {"", "Toy_Garden/Tk_Hanging_P", "Toy_Garden/Tk_Hanging_R", ""}},
        {"Tovik", {"Fish/InTheBoat", "Fish/Tk_N_Collect_Right_P"}},
        {"Tovik",
         {"", "Shoping_mode/Tk_Idle_To_Walk_Left", "Shoping_math/Tk_Walk_Left_Cart", "Shoping_math/Tk_Walk_Left_Cart_R",
          "", "Shoping_math/Tk_Walk_Left_Cart_P", "Shoping_math/Tk_Walk_Left_Cart",
          "Shoping_math/Tk_Walk_Left_Cart_R_Side", "Shoping_math/Tk_N_Side_Idle", "Shoping_math/Tk_N_Side_Bye_Walk_P",
          "Shoping_math/Tk_N_Side_Cart_Walk_P", "Shoping_math/Tk_Walk_Left_Cart"}},
        {"Tovik", {"Screen_Exit"}},
        {"Tovik", {"Screen_Entry", ""}},
        {"Tovik", {"Intro/Loading/Tk_Ball_Jump", "Intro/Loading/Tk_Ball_Jump"}},
        {"Tovik", {"Intro/Loading/Tk_Football", "Intro/Loading/Tk_Football"}},
        {"Tovik", {"Intro/Loading/Tk_Mud_Jump_Dirt", "Intro/Loading/Tk_Mud_Jump_Dirt"}},
        {"Tovik", {"Intro/Loading/Tk_Pogo_Stick_Jump", "Intro/Loading/Tk_Pogo_Stick_Jump"}},
        {"Mirel", {"", "See_Board_Entry", "See_Board_Idle", "See_Board_Idle", "See_Board_Idle_2", "See_Board_Idle"}},
        {"Mirel", {"See_Board_Idle", "See_Board_Go"}},
        {"Tovik", {"", "Onboarding/Tk_N_Point", "Onboarding/Tk_N_Point_Loop", "Onboarding/Tk_N_Point_R", ""}},
        {"Mirel",
         {"", "Onboarding/Mx_N_Point_Flip", "Onboarding/Mx_N_Point_Loop_Flip", "Onboarding/Mx_N_Point_R_Flip", ""}},
        {"Mirel", {"Enter_With_Board", "Sticker_Board"}},
        {"Mirel", {"", "Dance_P", "Dance", "Dance", "Dance_EB", "Dance"}},
        {"Mirel", {"Dance_R", "Lion_Passing"}},
        {"Mirel", {"Sketboard_Loop", "Throw_Confetti", "Sketboard_Kick", "Sketboard_Kick", "Sketboard_Loop"}},
        {"Mirel",
         {"", "R_Idle_Hi_Pose", "R_Idle_Hi_Loop", "R_Idle_Hi_Loop_EB", "R_Idle_Hi_Loop", "R_Idle_Hi_Reve", ""}},
        {"Gorvo", {"", "Gorvo_Hi_Pose", "Gorvo_Hi_Loop", "Gorvo_Hi_Loop_EB", "Gorvo_Hi_Loop", "Gorvo_Hi_Reve", ""}},
        {"Tansa", {"", "Tansa_Hi_Pose", "Tansa_Hi_Loop", "Tansa_Hi_Loop_EB", "Tansa_Hi_Loop", "Tansa_Hi_Reve", ""}},
        {"Father", {"", "Hi/Hi_Loop_P", "Hi/Hi_Loop", "Hi/Hi_Loop_EB", "Hi/Hi_Loop", "Hi/Hi_Loop_R", ""}},
        {"Mother", {"", "Hi/Hi_Loop_P", "Hi/Hi_Loop", "Hi/Hi_Loop_EB", "Hi/Hi_Loop", "Hi/Hi_Loop_R", ""}},
        {"Baby", {"", "Hi/Hi_Loop_P", "Hi/Hi_Loop", "Hi/Hi_Loop_EB", "Hi/Hi_Loop", "Hi/Hi_Loop_R", ""}},
    };
    ASSERT_TRUE(Resources::open());
    std::set<std::string> chained; // by the clips that they are like, without the prefix: those of Tovik stand for all
    // Tovik must come first: his chains fill the set of names that then spares the like clips of
    // the others from having to begin and end at rest.
    for (const char* name : {"Tovik", "Mirel", "Gorvo", "Tansa", "Father", "Mother", "Baby", "Penguin", "Bunny", "Egg",
                             "Dog", "HouseCat"}) {
        const auto figure = figureNamed(name);
        ASSERT_TRUE(figure);
        const auto common = [&](const FigureClip& clip) {
            // With a prefix Tk, "Toy_Garden/Tk_Hanging_P" becomes "Toy_Garden/Hanging_P", so the
            // same clip of two figures has one name here.
            return std::regex_replace(clip.origin, std::regex(figure->look().prefix() + "_"), "");
        };
        for (const Chain& chain : chains) {
            if (std::string_view(chain.figure) != name) continue;
            FigurePose before;
            for (std::size_t i = 0; i < chain.clips.size(); ++i) {
                const FigureClip* clip = figure->clip(chain.clips[i]);
                // Only "" may lead to no clip. A misspelt name stops the test here, as it would
                // otherwise pass for rest.
                ASSERT_EQ(!clip, std::string_view(chain.clips[i]).empty()) << chain.clips[i];
                if (clip) chained.insert(common(*clip));
                // Compares the last pose of the clip before with the first of this one, where no
                // clip means the pose at rest. The first of a chain has nothing before it and gets
                // 0, so the message below, which reads clips[i - 1], is then never put together.
                const float gap = i ? distance(before, clip ? poseAt(*clip, 0) : FigurePose()) : 0;
                EXPECT_LT(gap, Unseen) << name << ": " << chain.clips[i - 1] << " -> " << chain.clips[i];
                before = clip ? poseAt(*clip, clip->length) : FigurePose();
            }
        }
        for (const FigureClip& clip : figure->clips()) {
            if (chained.contains(common(clip)) || clip.name.starts_with("New_Intro/"))
                continue; // these grow out of nothing
            // A clip that ends as it begins is taken for a loop and may be far from rest. Any
            // other must be close to rest at both ends, since anything may come before and after
            // it.
            if (distance(poseAt(clip, 0), poseAt(clip, clip.length)) < Unseen) continue;
            for (const float time : {0.f, clip.length})
                EXPECT_LT(distance(poseAt(clip, time), {}), Unseen) << name << ": " << clip.name << " at " << time;
        }
    }
    Resources::close();
}

} // namespace
