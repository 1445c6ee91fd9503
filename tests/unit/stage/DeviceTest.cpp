#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <unistd.h>

#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/scene/World.h"

namespace fs = std::filesystem;
using namespace stage;

namespace {

// On a desktop whose programs are this script: how many of four errands succeed, and how many lines are logged.
[[noreturn]] void runErrands(const std::string& script) {
    const fs::path folder = fs::temp_directory_path() / ("device-test-" + std::to_string(getpid()));
    fs::create_directories(folder);
    for (const char* name : {"PATH", "HOME", "XDG_CONFIG_HOME"}) setenv(name, folder.c_str(), 1);
    for (const char* program : {"lp", "xdg-open"}) {
        std::ofstream(folder / program) << "#!/bin/sh\n" << script;
        fs::permissions(folder / program, script.empty() ? fs::perms::none : fs::perms::owner_all);
    }
    const std::string picture = folder / "drawing.jpg";
    std::ofstream(picture) << "a drawing";
    int told = 0, done = 0;
    const Device::Then count{world().canvas(), [&](bool taken) { ++told, done += taken; }};
    Device::print(picture, "Sheet", Device::Paper::Landscape, count);
    Device::shareFile({"Look", picture}, count);
    Device::shareText("Look", "here", count);
    Device::openLink("https://example.org", count);
    std::ofstream(folder / "returned").close();
    for (; told < 4; usleep(1000)) Device::step();
    fs::remove_all(folder);
    std::fprintf(stderr, "%d done, %zu logged", done, takeLog().size());
    _exit(0);
}

TEST(DeviceTest, WhatTheDesktopDoesNotTakeIsNoSuccess) {
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // a fresh process, which no other test has kept inside
    EXPECT_EXIT(runErrands("exit 0"), testing::ExitedWithCode(0), "4 done, 0 logged");
    // No errand waits for its program: these only refuse once all four calls have returned.
    EXPECT_EXIT(runErrands("until [ -e $HOME/returned ]; do /bin/sleep 0.01; done; exit 3"), testing::ExitedWithCode(0),
                "0 done, 4 logged");
    EXPECT_EXIT(runErrands(""), testing::ExitedWithCode(0), "0 done, 4 logged");
}

} // namespace
