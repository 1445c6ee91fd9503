#include <gtest/gtest.h>

#include "stage/Figure.h"
#include "stage/Resources.h"
#include "stage/World.h"

using namespace stage;

namespace {

// A figure without a picture is enough for everything that games rely on.
struct Scene {
    std::shared_ptr<const FigureData> data = std::make_shared<FigureData>("", "", std::vector<std::string>{R"(
clip Wave
    length 1
    event 0.5 Hi
    event 1 Bye
clip Walk/To a tree
    length 0.4
clip Sit
    length 2
)"});
    FigurePlayer player{data};
    std::string log;

    Scene() {
        player.notice = [this](const FigureNotice& n) {
            log += std::string(1, "+.!*"[int(n.kind)]) + n.clip + (n.event.empty() ? "" : ":" + n.event) + " ";
            if (const auto then = onNotice) then(n);
        };
    }
    std::function<void(const FigureNotice&)> onNotice;
    void run(float seconds) {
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
             s.player.set("wave");
             s.run(3);
         },
         "+Wave *Wave:Hi *Wave:Bye .Wave ", "Wave"},
        {"a loop completes at the end of every pass",
         [](Scene& s) {
             s.player.set("walk/to a TREE", true);
             s.run(1);
         },
         "+Walk/To a tree .Walk/To a tree .Walk/To a tree ", "Walk/To a tree"},
        {"setting over a running clip interrupts it first",
         [](Scene& s) {
             s.player.set("Wave");
             s.run(0.2f);
             s.player.set("Sit");
         },
         "+Wave !Wave +Sit ", "Sit"},
        {"a held clip counts as well",
         [](Scene& s) {
             s.player.set("Walk/To a tree");
             s.run(1);
             s.player.set("Sit");
         },
         "+Walk/To a tree .Walk/To a tree !Walk/To a tree +Sit ", "Sit"},
        {"clearing first interrupts nothing",
         [](Scene& s) {
             s.player.set("Wave");
             s.player.clear();
             s.player.set("Sit");
         },
         "+Wave +Sit ", "Sit"},
        {"the new clip wins whatever the handler of the interruption plays, and the notice comes once",
         [](Scene& s) {
             s.onNotice = [&](const FigureNotice& n) {
                 if (n.kind != Kind::Interrupted) return;
                 s.player.clear();
                 s.player.set("Wave", true);
                 s.player.queue("Wave");
             };
             s.player.set("Wave");
             s.player.set("Sit");
             s.run(2.5f);
         },
         "+Wave !Wave +Sit .Sit ", "Sit"},
        {"what is queued follows the end of the pass, without an interruption",
         [](Scene& s) {
             s.player.set("Walk/To a tree", true);
             s.player.queue("Sit");
             s.player.queue("Wave");
             s.run(2.7f);
         },
         "+Walk/To a tree .Walk/To a tree +Sit .Sit +Wave ", "Wave"},
        {"queued behind a held clip it starts at once",
         [](Scene& s) {
             s.player.set("Walk/To a tree");
             s.run(1);
             s.player.queue("Sit");
         },
         "+Walk/To a tree .Walk/To a tree +Sit ", "Sit"},
        {"a handler starts the next clip from inside the end",
         [](Scene& s) {
             s.onNotice = [&](const FigureNotice& n) {
                 if (n.kind == Kind::Completed) s.player.clear(), s.player.set(n.clip == "Sit" ? "Wave" : "Sit");
             };
             s.player.set("Walk/To a tree");
             s.run(2.6f);
         },
         "+Walk/To a tree .Walk/To a tree +Sit .Sit +Wave ", "Wave"},
        {"a clip taken off inside an event is over",
         [](Scene& s) {
             s.onNotice = [&](const FigureNotice& n) {
                 if (n.kind == Kind::Event) s.player.clear();
             };
             s.player.set("Wave", true);
             s.run(3);
         },
         "+Wave *Wave:Hi ", ""},
        {"handlers leave while they are called",
         [](Scene& s) {
             s.onNotice = [&](const FigureNotice&) { s.player.notice = nullptr; };
             s.player.set("Wave");
             s.run(3);
         },
         "+Wave ", "Wave"},
        {"an unknown clip changes nothing",
         [](Scene& s) {
             s.player.set("Wave");
             EXPECT_FALSE(s.player.set("Fly"));
             EXPECT_EQ(s.player.length("Fly"), 0);
         },
         "+Wave ", "Wave"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.rule);
        Scene scene;
        c.play(scene);
        EXPECT_EQ(scene.log, c.notices);
        EXPECT_EQ(scene.player.current(), c.current);
    }
}

TEST(Figure, LongStepsLoseNoTime) {
    Scene scene;
    scene.player.set("Walk/To a tree", true);
    scene.player.advance(1.3f);
    scene.player.queue("Sit");
    scene.player.advance(0.4f);
    EXPECT_EQ(scene.log, "+Walk/To a tree .Walk/To a tree .Walk/To a tree .Walk/To a tree .Walk/To a tree +Sit ");
}

// Chains one clip to the next, as the games do.
class Dancer : public Component {
public:
    void created() override {
        figure = node().get<Figure>();
        figure->clipCompleted.subscribe(*this, &Dancer::next);
        figure->set("Clapping");
    }
    void next(const std::string& clip) {
        finished.push_back(clip);
        figure->clear();
        figure->set(clip == "Clapping" ? "Saying_No" : "Clapping");
    }
    Ref<Figure> figure;
    std::vector<std::string> finished;
};

TEST(Figure, StandsStillWhileItsNodeIsHidden) {
    ASSERT_TRUE(Resources::open());
    Node& node = world().canvas().addChild("Tovik");
    node.add<Figure>().setFigure("Tovik");
    Dancer& dancer = node.add<Dancer>();
    const auto pass = [](float seconds) {
        for (int i = 0; i < int(std::lround(seconds * 60)); ++i) world().step(1 / 60.f);
    };
    pass(1.5f);
    node.setActive(false);
    pass(10);
    EXPECT_TRUE(dancer.finished.empty());
    node.setActive(true);
    pass(0.4f);
    EXPECT_TRUE(dancer.finished.empty()) << "it goes on where it was";
    pass(0.3f + dancer.figure->length("Saying_No"));
    EXPECT_EQ(dancer.finished, (std::vector<std::string>{"Clapping", "Saying_No"}));
    EXPECT_EQ(dancer.figure->current(), "Clapping");
    node.destroy();
    Resources::close();
}

// Every line of every clip that ships is understood.
TEST(Figure, ClipsAreWellWritten) {
    ASSERT_TRUE(Resources::open());
    const std::vector<std::string> figures = Resources::list("Figures", ".figure");
    EXPECT_FALSE(figures.empty());
    for (const std::string& file : figures) {
        const auto figure = figureNamed(file.substr(8, file.size() - 15));
        ASSERT_TRUE(figure) << file;
        for (const std::string& fault : figure->faults()) ADD_FAILURE() << file << ": " << fault;
        EXPECT_TRUE(figure->clip("Idle")) << file;
    }
    Resources::close();
}

} // namespace
