// For tests that put nodes on the stage and let time pass.
#pragma once

#include <gtest/gtest.h>

#include "stage/device/Resources.h"
#include "stage/scene/World.h"

class OnStage : public testing::Test {
protected:
    static void SetUpTestSuite() {
        using stage::Resources;
        ASSERT_TRUE(Resources::open() && Resources::openPack("tests", Resources::folder() + "/../tests"));
    }
    void TearDown() override { root.destroy(); }
    static void frames(int count) {
        for (int i = 0; i < count; ++i) stage::world().step(1 / 60.f);
    }
    static void pass(float seconds) { frames(int(std::lround(seconds * 60))); }

    stage::Node& root = stage::world().canvas().addChild("Test");
};
