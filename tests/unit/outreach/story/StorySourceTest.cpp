// The story film without its pack, from a real server on this machine.
#include "core/navigation/StackManager.h"
#include "core/sharing/NativeShareController.h"
#include "core/sharing/OurStoryDownloadController.h"
#include "unit/Logged.h"
#include "unit/ServedApp.h"

namespace {

const std::string Kept = "quenvale-our-story.mp4";

struct StorySource : ServedApp {
    Server::Reply& reply = server.replies["/common-asset/qneducation.mp4"];
    std::string film, unplayable;

    void SetUp() override {
        if (Device::staysInside()) GTEST_SKIP() << "another test in this process has closed the way out";
        ServedApp::SetUp();
        std::ifstream in(fs::read_symlink("/proc/self/exe").replace_filename("colours.mp4"), std::ios::binary);
        unplayable = film = std::string(std::istreambuf_iterator<char>(in), {});
        unplayable.replace(film.find("avc1", film.find("stsd")), 4, "mp4v");
        setAddresses({{"filmHost", server.address}});
        Device::setFact("packs", "remote");
        Device::setFact("network", "off"); // so that no pack comes unasked
    }

    void launchAndConnect() {
        launch();
        Device::setFact("network", "on");
    }
    // Opens the film's screen, and closes it when the film has ended or a notice has come. True if it has played.
    bool plays() {
        StackManager& screens = StackManager::Instance();
        EXPECT_TRUE(OurStoryDownloadController::Instance().watch());
        const Ref<Node> screen = screens.PeekScreen();
        const auto hasEnded = [&] { return screen->need("Cinema/Screen/btn_Replay").isShown(); };
        for (int i = 0; i < 300 && !hasEnded() && screens.PeekScreen() == screen.get(); ++i) pass(1);
        const bool hasPlayed = hasEnded();
        EXPECT_EQ(screens.GetPeekScreenName(), hasPlayed ? "OurStory_Video" : "StoryErrorPopup");
        while (screen) screens.closeTop();
        return hasPlayed;
    }
};

TEST_F(StorySource, OnlyAWholeFilmThatPlaysIsKept) {
    launchAndConnect();
    const std::pair<Server::Reply, std::string> troubles[]{{{404}, "was not fetched"},
                                                           {{0}, "does not arrive"},
                                                           {{200, film.substr(0, 5000), 100}, "was not fetched"},
                                                           {{200, film.substr(0, 5000)}, "cut off or no film"},
                                                           {{200, "<html>Sign in</html>"}, "cut off or no film"},
                                                           {{200, unplayable}, "no film that can be played"}};
    for (const auto& [answer, line] : troubles) {
        reply = answer;
        EXPECT_FALSE(plays()) << line;
        EXPECT_TRUE(logged({line}));
        EXPECT_TRUE(Storage::documents(".mp4").empty()) << line;
        EXPECT_EQ(NativeShareController::storyFilm(), "");
    }
    reply = {200, film};
    EXPECT_TRUE(plays());
    EXPECT_EQ(Storage::readDocument(Kept), film);
    EXPECT_EQ(NativeShareController::storyFilm(), folder / "data" / Kept);
}

TEST_F(StorySource, AStoredFileThatDoesNotPlayIsFetchedAnew) {
    Storage::writeDocument("old-story.mp4", unplayable);
    launchAndConnect();
    EXPECT_EQ(Storage::documents(".mp4"), std::vector{Kept});
    reply = {200, film};
    EXPECT_TRUE(plays());
    EXPECT_TRUE(logged({"no film that can be played"}));
}

TEST_F(StorySource, ACutOffFileIsGoneAtTheStart) {
    Storage::writeDocument(Kept, film.substr(0, film.size() - 1));
    launchAndConnect();
    EXPECT_TRUE(logged({"cut off or no film"}));
    EXPECT_FALSE(OurStoryDownloadController::Instance().isVideoDownloadAtPath());
}

} // namespace
