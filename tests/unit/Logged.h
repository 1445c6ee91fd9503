// A test fails on every line that the app logs, unless it says that it expects it:
//     spawn("Templates/Nowhere", root);
//     EXPECT_TRUE(logged({"Nowhere.xml is missing"}));
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

// Whether the lines since the last call are just so many, and hold these texts, in this order.
testing::AssertionResult logged(const std::vector<std::string>& parts);
