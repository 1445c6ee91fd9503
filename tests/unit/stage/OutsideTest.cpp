// Files and links that come into the app, and what it hands to other programs.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

#include "Aids.h"
#include "stage/device/Device.h"
#include "stage/device/Download.h"
#include "stage/device/Links.h"
#include "stage/device/Storage.h"
#include "stage/scene/World.h"
#include "unit/Logged.h"

using namespace stage;

namespace {

struct Outside : testing::Test {
    const OwnFolder folder;
    void SetUp() override { ASSERT_TRUE(Storage::open(folder)); }
    void TearDown() override { Storage::close(); }
};

template <class Done> bool stepUntil(Download& download, Done done) {
    for (int i = 0; i < 5000; ++i, usleep(1000))
        if (done(download.step())) return true;
    return false;
}

TEST_F(Outside, ADownloadTellsItsProgressAndIsThereOnlyWhenWhole) {
    if (Device::staysInside()) GTEST_SKIP() << "another test in this process has closed the way out";
    const int server = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    auto* const any = reinterpret_cast<sockaddr*>(&place);
    ASSERT_TRUE(bind(server, any, size) == 0 && listen(server, 1) == 0 && getsockname(server, any, &size) == 0);
    for (const bool isCutOff : {true, false}) {
        Download film("http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/film", "film.mp4");
        int line = -1;
        ASSERT_TRUE(stepUntil(film, [&](auto) { return (line = accept(server, nullptr, nullptr)) >= 0; }));
        dprintf(line, "HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nOn");
        ASSERT_TRUE(stepUntil(film, [&](auto) { return film.progress() == 0.25f; }));
        EXPECT_FALSE(Storage::hasDocument("film.mp4"));
        if (!isCutOff) dprintf(line, "ce ...");
        shutdown(line, SHUT_WR);
        ASSERT_TRUE(stepUntil(film, [](auto state) { return state != Download::State::Running; }));
        close(line);
        EXPECT_EQ(film.step(), isCutOff ? Download::State::Failed : Download::State::Done);
        EXPECT_EQ(Storage::hasDocument("film.mp4"), !isCutOff);
    }
    close(server);
    EXPECT_EQ(Storage::readDocument("film.mp4"), "Once ...");
    EXPECT_EQ(Download("http://example.org/film", "other.mp4").step(), Download::State::Failed);
    EXPECT_TRUE(logged({"was not fetched", "no HTTPS address"}));
}

TEST_F(Outside, ALinkIsPassedOnToTheAppThatRuns) {
    setenv("XDG_RUNTIME_DIR", folder.c_str(), 1);
    EXPECT_FALSE(Links::passOn("abacoro://open?event=lost"));
    Links::arrive("abacoro://open?event=first");
    Links::listen();
    EXPECT_TRUE(Links::passOn("abacoro://open?event=second"));
    EXPECT_EQ(Links::take(), "abacoro://open?event=first");
    EXPECT_EQ(Links::take(), "abacoro://open?event=second");
    EXPECT_TRUE(Links::wasCalled());
    EXPECT_TRUE(Links::passOn("")); // a second start without a link
    EXPECT_TRUE(Links::wasCalled());
    EXPECT_FALSE(Links::wasCalled());
    EXPECT_EQ(Links::take(), std::nullopt);
}

// With stand-ins for the desktop's programs, which know these printers.
TEST_F(Outside, ASheetGoesToTheDefaultPrinterOrElseToAny) {
    if (Device::staysInside()) GTEST_SKIP() << "another test in this process has closed the way out";
    const std::string tools = folder, path = std::getenv("PATH"), sheet = tools + "/Mia's $(sheet).jpg";
    const auto tool = [&](const std::string& name, const std::string& does) {
        std::ofstream(tools + "/" + name) << "#!/bin/sh\ncd " << tools << "\n" << does;
        std::filesystem::permissions(tools + "/" + name, std::filesystem::perms::owner_all);
    };
    setenv("PATH", (tools + ":" + path).c_str(), 1);
    tool("lpstat", R"sh(if [ "$1" = -e ]; then cat printers; exit; fi
[ -s default ] && echo "system default destination: $(cat default)" || echo "no system default destination")sh");
    tool("lp", R"(to=${LPDEST:-$(cat default)}
grep -qx "$to" printers && for file; do :; done && echo "$to: $file" >> printed)");
    const struct {
        const char *printers, *byDefault, *printsOn;
    } rows[]{
        {"Hall\nDesk\n", "Desk", "Desk"}, {"Hall\nDesk\n", "", "Hall"}, {"", "", nullptr}, {"Hall\n", "Gone", nullptr}};
    Node& asks = world().canvas().addChild("Asks");
    for (const auto& row : rows) {
        std::ofstream(tools + "/printers") << row.printers;
        std::ofstream(tools + "/default") << row.byDefault;
        std::ofstream(tools + "/printed").flush();
        std::optional<bool> taken;
        Device::print(sheet, "Sheet", Device::Paper::Portrait, {asks, [&](bool isTaken) { taken = isTaken; }});
        for (int i = 0; i < 2000 && !taken; ++i, usleep(1000)) Device::step();
        std::ifstream printed(tools + "/printed");
        const std::string lines{std::istreambuf_iterator(printed), {}};
        EXPECT_EQ(lines, row.printsOn ? row.printsOn + (": " + sheet) + "\n" : "");
        EXPECT_EQ(taken, row.printsOn != nullptr);
    }
    EXPECT_TRUE(logged({"has not taken", "has not taken"}));
    asks.destroy();
    setenv("PATH", path.c_str(), 1);
}

TEST_F(Outside, OnlyAnInstalledAppIsLaunched) {
    Device::stayInside();
    Device::setFact("installed", "org.example.letters");
    Device::launch("org.example.letters");
    Device::launch("org.example");
    EXPECT_TRUE(logged({"not installed"}));
    EXPECT_EQ(Device::record().back(), "launch org.example.letters");
}

} // namespace
