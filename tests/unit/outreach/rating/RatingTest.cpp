// Who is asked for a rating and how, and the forms at a real server on this machine.
#include <filesystem>
#include <fstream>

#include "base/App.h"
#include "core/navigation/StackManager.h"
#include "core/sharing/FeedbackForm.h"
#include "core/sharing/NativeReview_Manager.h"
#include "core/sharing/NativeShareController.h"
#include "data/ShopController.h"
#include "outreach/rating/SupportForm.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "unit/Logged.h"
#include "unit/Server.h"

namespace fs = std::filesystem;
using namespace abacoro;

namespace {

struct Rating : testing::Test {
    const fs::path folder = fs::temp_directory_path() / ("rating-test-" + std::to_string(getpid()));
    Server server;

    void SetUp() override {
        ASSERT_TRUE(Storage::open(folder / "data") && Resources::open());
        std::ofstream(folder / "addresses.xml")
            << "<addresses><address name='storePage' value='https://example.org/store'/>"
            << "<address name='feedback' value='" << server.address << "'/>"
            << "<address name='support' value='" << server.address << "'/></addresses>";
        setFacts();
        Storage::set("IsSystemLanguageDetectFlowShow", 1);
        startApp(StartAt::MainScene);
        pass(4);
    }
    void TearDown() override {
        while (world().canvas().childCount() > 0) world().canvas().child(0).destroy();
        setFacts();
        Device::setFact("addresses", "");
        Storage::close();
        Resources::close();
        fs::remove_all(folder);
    }

    void setFacts() const {
        Device::setFact("addresses", (folder / "addresses.xml").string());
        Device::setFact("network", "on");
        Device::setFact("reviews", "on");
        Device::setFact("car", "off");
    }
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
};

TEST_F(Rating, FormsReachTheServerOrStay) {
    if (Device::staysInside()) GTEST_SKIP() << "another test in this process has closed the way out";
    const Node& sheet = StackManager::Instance().SpawnUIScreen("StarForGame")->need("WindowContent/Sheet");
    sheet.need<Focusable>("MainContent/startContainer/star_4").onSubmit();
    const Node& form = sheet.need("ThankFor4Container");
    ASSERT_TRUE(passUntil([&] { return form.isShown(); }));
    TextField& field = form.need<TextField>("InputField");
    Button& send = form.need<Button>("sendButton");
    field.setText(" \n");
    EXPECT_FALSE(send.answers());

    field.setText("1 & ü=");
    server.replies["/feedback_api/userfeedback_api.php"] = {500};
    send.press();
    ASSERT_TRUE(passUntil([&] { return form.need("trouble").isShown(); }));
    EXPECT_TRUE(logged({"was not taken: status 500"}));
    pass(1);
    server.replies["/feedback_api/userfeedback_api.php"] = {200};
    send.press();
    ASSERT_TRUE(passUntil([&] { return sheet.need("ThankFor5Container").isShown(); }));
    EXPECT_TRUE(server.lastRequest.ends_with(
        "\r\n\r\nfeedback=1%20%26%20%C3%BC%3D&appname=Abacoro&language=English&appversion=1.0&platform=Google"));

    Device::setFact("system", "Linux 6");
    outreach::postuserfeedback("");
    ASSERT_TRUE(
        passUntil([&] { return server.lastRequest.starts_with("POST /qngames/support/qnproducts/userreview.php"); }));
    EXPECT_TRUE(server.lastRequest.ends_with(
        "\r\n\r\nAppVersion=1.0&OS=Linux%206&platform=Google&Model=desktop&isPaying=0&Comment=&appname=Abacoro"));
}

TEST_F(Rating, EachOccasionHasItsWay) {
    Device::stayInside();
    const std::string store = "link https://example.org/store";
    const struct {
        const char* country;
        bool fromButton, isWanted, isDone;
        std::string outcome;
        const char *fact = "car", *value = "off";
    } rows[]{
        {"US", false, true, false, "review"},
        {"US", false, false, false, ""},
        {"US", false, true, true, ""},
        {"US", false, true, false, "", "network", "off"},
        {"US", false, true, false, "", "reviews", "off"},
        {"US", false, true, false, "", "addresses", ""},
        {"GB", true, true, true, store},
        {"GB", true, false, false, ""},
        {"GB", true, true, false, "", "car", "on"},
        {"IN", true, false, true, store},
        {"IN", true, true, false, "", "addresses", ""},
        {"IN", false, true, false, "RateForGame"},
        {"IN", false, true, true, ""},
    };
    NativeReview_Manager& reviews = NativeReview_Manager::Instance();
    StackManager& stack = StackManager::Instance();
    for (const auto& row : rows) {
        setFacts();
        Device::setFact(row.fact, row.value);
        ShopController::detectedCountryCode = row.country;
        Storage::set("ShouldShowNativeReview", int(row.isWanted));
        Storage::set("IsReviewFlowCompleted", int(row.isDone));
        reviews.isRequestSuccess = false;
        const std::size_t before = Device::record().size();
        reviews.DisplayReviewConditions(0.3f, row.fromButton);
        if (row.outcome == "review") reviews.DisplayReviewConditions(0.3f); // still one sheet
        pass(0.6f);

        std::string outcome;
        for (std::size_t i = before; i < Device::record().size(); ++i) outcome += Device::record()[i];
        if (stack.GetPeekScreenName() == "RateForGame") {
            outcome += "RateForGame";
            stack.closeTop();
        }
        EXPECT_EQ(outcome, row.outcome) << "row " << &row - rows;
        EXPECT_EQ(reviews.IsReviewFlowCompleted(), row.isDone || !outcome.empty()) << "row " << &row - rows;
    }
}

TEST_F(Rating, OnlyTheFirstShareBringsTheStarsNearer) {
    const struct { int planned, launch, then; } rows[]{{6, 1, 1}, {20, 3, 15}, {2, 9, 9}, {0, 4, 0}};
    for (const auto& row : rows) {
        Storage::set("sharecall", 0);
        Storage::set("NextAutoStarPopUpLaunchCount", row.planned);
        Storage::set("CurrentLaunchCountForInitalHelp", row.launch);
        NativeShareController::OnSharedOrPrinted.raise();
        NativeShareController::OnSharedOrPrinted.raise();
        EXPECT_EQ(Storage::getInt("NextAutoStarPopUpLaunchCount"), row.then) << "row " << &row - rows;
    }
}

} // namespace
