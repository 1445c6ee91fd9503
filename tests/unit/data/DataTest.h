// The app's data on a fresh device; `start` is what happens each time the app starts.
#pragma once

#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Aids.h"
#include "data/GameDataManager.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "unit/Logged.h"

namespace fs = std::filesystem;
using namespace abacoro;

struct DataTest : testing::Test {
    const OwnFolder folder;
    Ref<Node> running;

    GameDataManager& start() {
        stop();
        Storage::open(folder);
        running = world().canvas().addChild("GameDataManager");
        return running->add<GameDataManager>();
    }
    void stop() {
        if (running) running->destroy();
    }
    void SetUp() override { ASSERT_TRUE(Resources::open()); }
    void TearDown() override {
        wipe();
        Resources::close();
    }
    // Some sandboxes let no process follow another, and then `killedAtCall` cannot work.
    static bool canWatchCalls() {
        const pid_t app = fork();
        if (app == 0) _exit(ptrace(PTRACE_TRACEME, 0, nullptr, nullptr) == 0 ? 0 : 1);
        int status = 1;
        return app > 0 && waitpid(app, &status, 0) == app && status == 0;
    }
    // Does the work in a process of its own, which is stopped at each of its calls to the system and killed at the
    // given one. False if the work was done before that.
    bool killedAtCall(int fatal, const std::function<void()>& work) {
        const pid_t app = fork();
        if (app == 0) {
            if (ptrace(PTRACE_TRACEME, 0, nullptr, nullptr) != 0) _exit(1);
            raise(SIGSTOP);
            work();
            _exit(0);
        }
        int status = 0;
        waitpid(app, &status, 0);
        for (int stop = 0; stop < 2 * fatal && WIFSTOPPED(status); ++stop) { // before and after each call
            ptrace(PTRACE_SYSCALL, app, nullptr, nullptr);
            waitpid(app, &status, 0);
        }
        if (!WIFSTOPPED(status)) {
            EXPECT_EQ(status, 0) << "the work could not be watched";
            return false;
        }
        kill(app, SIGKILL);
        waitpid(app, nullptr, 0);
        return true;
    }
    void wipe() {
        stop();
        Storage::close();
        fs::remove_all(folder);
    }
    std::string file(const std::string& name) const { return Storage::readDocument(name).value_or("(none)"); }
    void damage(const std::string& name) const { std::ofstream(folder / name) << "<Child><Preff"; }
};
