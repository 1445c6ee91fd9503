// The whole app, and the web server that it talks to on this machine.
#pragma once

#include <filesystem>
#include <fstream>

#include "Aids.h"
#include "base/App.h"
#include "base/Nodes.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "unit/Server.h"

namespace fs = std::filesystem;
using namespace abacoro;

struct ServedApp : testing::Test {
    const OwnFolder folder;
    Server server;

    void SetUp() override {
        ASSERT_TRUE(Storage::open(folder / "data") && Resources::open());
        Storage::set("IsSystemLanguageDetectFlowShow", 1); // nobody is asked for the language at the start
    }
    void TearDown() override {
        stop();
        Device::setFact("addresses", "");
        Storage::close();
        Resources::close();
    }

    void launch() {
        startApp(StartAt::MainScene);
        pass(4);
    }
    static void stop() { destroyChildren(world().canvas()); }

    template <class Done> bool passUntil(Done done, float seconds = 30) {
        for (; seconds > 0 && !done(); seconds -= 1 / 60.f, usleep(500)) {
            server.step();
            world().step(1 / 60.f);
        }
        return done();
    }
    void pass(float seconds) {
        passUntil([] { return false; }, seconds);
    }

    // From now on the app knows no other addresses than these.
    void setAddresses(const std::map<std::string, std::string>& addresses) {
        const std::string file = folder / ("addresses-" + std::to_string(++lists_) + ".xml");
        std::ofstream out(file);
        out << "<addresses>";
        for (const auto& [name, value] : addresses) out << "<address name='" << name << "' value='" << value << "'/>";
        out << "</addresses>";
        Device::setFact("addresses", file);
    }

private:
    static inline int lists_ = 0; // the app reads each file once
};
