// For tests that put nodes on the stage and let time pass.
#pragma once

#include <gtest/gtest.h>

#include "Aids.h"
#include "stage/device/Resources.h"
#include "stage/scene/World.h"

class OnStage : public testing::Test {
protected:
    static void SetUpTestSuite() {
        using stage::Resources;
        ASSERT_TRUE(Resources::open() && Resources::openPack("tests", Resources::folder() + "/../tests"));
    }
    void TearDown() override { root.destroy(); }

    stage::Node& root = stage::world().canvas().addChild("Test");
};
