// Who is asked for a rating and how, and the forms at a real server on this machine.
#include <filesystem>
#include <fstream>

#include <openssl/ssl.h>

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

// Speaks TLS with a certificate for the right name that nobody has vouched for, and would take any message.
class Impostor {
public:
    Impostor() {
        EVP_PKEY* const key = EVP_EC_gen("P-256");
        X509* const paper = X509_new();
        X509_NAME_add_entry_by_txt(X509_get_subject_name(paper), "CN", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(paper, X509_get_subject_name(paper));
        X509_gmtime_adj(X509_getm_notBefore(paper), -60);
        X509_gmtime_adj(X509_getm_notAfter(paper), 3600);
        X509_set_pubkey(paper, key);
        X509_sign(paper, key, EVP_sha256());
        EXPECT_TRUE(SSL_use_certificate(tls_, paper) == 1 && SSL_use_PrivateKey(tls_, key) == 1);
        X509_free(paper);
        EVP_PKEY_free(key);
        SSL_set_accept_state(tls_);
    }
    ~Impostor() {
        if (line_ >= 0) close(line_);
        SSL_free(tls_);
        SSL_CTX_free(context_);
    }

    std::string address() const { return "https" + door_.address.substr(4); }
    void step() {
        if (line_ < 0 && (line_ = door_.nextLine()) >= 0) SSL_set_fd(tls_, line_);
        char piece[4096];
        if (const int size = line_ < 0 ? 0 : SSL_read(tls_, piece, sizeof piece); size > 0)
            heard.append(piece, std::size_t(size));
    }
    std::string heard;

private:
    Server door_;
    SSL_CTX* const context_ = SSL_CTX_new(TLS_server_method());
    SSL* const tls_ = SSL_new(context_);
    int line_ = -1;
};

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

TEST_F(Rating, NoMessageTakesAnUnsafeRoad) {
    if (Device::staysInside()) GTEST_SKIP() << "another test in this process has closed the way out";
    const Node& sheet = StackManager::Instance().SpawnUIScreen("StarForGame")->need("WindowContent/Sheet");
    sheet.need<Focusable>("MainContent/startContainer/star_4").onSubmit();
    const Node& form = sheet.need("ThankFor4Container");
    ASSERT_TRUE(passUntil([&] { return form.isShown(); }));
    TextField& field = form.need<TextField>("InputField");
    field.setText("More trains");

    Impostor impostor;
    const struct {
        std::string host, complaint;
    } rows[]{{impostor.address(), "certificate"},
             {"http://example.org", "no HTTPS address"},
             {"http://localhost:80@example.org", "no HTTPS address"}};
    for (const auto& row : rows) {
        const fs::path addresses = folder / ("unsafe-" + std::to_string(&row - rows) + ".xml");
        std::ofstream(addresses) << "<addresses><address name='feedback' value='" << row.host << "'/></addresses>";
        Device::setFact("addresses", addresses.string());
        pass(1);
        form.need<Button>("sendButton").press();
        EXPECT_TRUE(passUntil([&] {
            impostor.step();
            return form.need("trouble").isShown();
        })) << row.host;
        EXPECT_TRUE(logged({row.complaint, "was not taken: status 0"})) << row.host;
        EXPECT_EQ(field.text(), "More trains");
    }
    EXPECT_EQ(impostor.heard, "");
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
