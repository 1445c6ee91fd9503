// The story film without its pack, from a real server on this machine.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "base/App.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/NativeShareController.h"
#include "core/sharing/OurStoryDownloadController.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "unit/Logged.h"
#include "unit/Server.h"

namespace fs = std::filesystem;
using namespace abacoro;

namespace {

const std::string Kept = "quenvale-our-story.mp4";

struct StorySource : testing::Test {
    const fs::path folder = fs::temp_directory_path() / ("story-test-" + std::to_string(getpid()));
    Server server;
    Server::Reply& reply = server.replies["/common-asset/qneducation.mp4"];
    std::string film, unplayable;

    void SetUp() override {
        if (Device::staysInside()) GTEST_SKIP() << "another test in this process has closed the way out";
        ASSERT_TRUE(Storage::open(folder / "data") && Resources::open());
        std::ifstream in(fs::read_symlink("/proc/self/exe").replace_filename("colours.mp4"), std::ios::binary);
        unplayable = film = std::string(std::istreambuf_iterator<char>(in), {});
        unplayable.replace(film.find("avc1", film.find("stsd")), 4, "mp4v");
        std::ofstream(folder / "addresses.xml")
            << "<addresses><address name='filmHost' value='" << server.address << "'/></addresses>";
        Device::setFact("addresses", (folder / "addresses.xml").string());
        Device::setFact("packs", "remote");
        Device::setFact("network", "off"); // so that no pack comes unasked
        Storage::set("IsSystemLanguageDetectFlowShow", 1);
    }
    void TearDown() override {
        while (world().canvas().childCount() > 0) world().canvas().child(0).destroy();
        Storage::close();
        Resources::close();
        fs::remove_all(folder);
    }

    void pass(float seconds) {
        for (; seconds > 0; seconds -= 1 / 60.f, usleep(500)) {
            server.step();
            world().step(1 / 60.f);
        }
    }
    void launch() {
        startApp(StartAt::MainScene);
        pass(4);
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
    launch();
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
    launch();
    EXPECT_EQ(Storage::documents(".mp4"), std::vector{Kept});
    reply = {200, film};
    EXPECT_TRUE(plays());
    EXPECT_TRUE(logged({"no film that can be played"}));
}

TEST_F(StorySource, ACutOffFileIsGoneAtTheStart) {
    Storage::writeDocument(Kept, film.substr(0, film.size() - 1));
    launch();
    EXPECT_TRUE(logged({"cut off or no film"}));
    EXPECT_FALSE(OurStoryDownloadController::Instance().isVideoDownloadAtPath());
}

} // namespace
