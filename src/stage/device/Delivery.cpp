#include "stage/device/Delivery.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>

#include <curl/curl.h>
#include <openssl/evp.h>

#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/device/Transfer.h"

namespace stage {
namespace {

namespace fs = std::filesystem;

constexpr float QuestionSeconds = 0.5f; // somebody has to read it

// Names come from stored values too, and must not lead out of the folder of packs.
bool isPackName(std::string_view name) {
    return !name.empty() &&
           std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

std::string archiveIn(const fs::path& folder, const std::string& pack) {
    if (!isPackName(pack)) return "";
    const fs::path archive = folder / (pack + ".pack");
    std::error_code error;
    return fs::is_regular_file(archive, error) ? archive.string() : "";
}

// Beside the app's content.
fs::path builtPacks() { return fs::path(Resources::folder() + "/../packs").lexically_normal(); }
// The screens of a pack and the code that runs them belong together: another version of the app fetches its own.
fs::path fetchedPacks() { return fs::path(Storage::folder()) / "packs" / Device::fact("version"); }

void discardOtherVersions() {
    std::error_code error; // there may be none
    const fs::path all = fetchedPacks().parent_path();
    if (fs::is_symlink(all, error)) return; // a folder of the family's own, where other things may lie, too
    for (const fs::path& old : fs::directory_iterator(all, error))
        if (old != fetchedPacks()) fs::remove_all(old, error);
}

bool isFromTheWeb() {
    const std::string source = Device::fact("packs");
    return source.starts_with("https://") || source.starts_with("http://localhost:");
}

// The address of a pack: a file of this machine, or one of the web.
std::string addressOf(const std::string& pack) {
    if (isFromTheWeb()) return Device::fact("packs") + "/" + pack + ".pack";
    std::error_code error;
    CURLU* const url = curl_url();
    curl_url_set(url, CURLUPART_URL, "file:///", 0);
    curl_url_set(url, CURLUPART_PATH, fs::absolute(builtPacks() / (pack + ".pack"), error).c_str(), CURLU_URLENCODE);
    char* text = nullptr;
    curl_url_get(url, CURLUPART_URL, &text, 0);
    const std::string address = text ? text : "";
    curl_free(text);
    curl_url_cleanup(url);
    return address;
}

} // namespace

std::string Delivery::stored(const std::string& pack) {
    if (Device::fact("packs") == "stored") return archiveIn(builtPacks(), pack);
    return archiveIn(fetchedPacks(), pack);
}

std::string Delivery::shipped(const std::string& pack) { return archiveIn(builtPacks(), pack); }

bool Delivery::offers(const std::string& pack) {
    return (isFromTheWeb() && isPackName(pack)) || !shipped(pack).empty();
}

bool Delivery::isAsBuilt(const std::string& pack, const std::string& archive) {
    if (archive == shipped(pack)) return true;
    const std::string bytes = readFile(archive).value_or("");
    unsigned char sum[32]{};
    EVP_Digest(bytes.data(), bytes.size(), sum, nullptr, EVP_sha256(), nullptr);
    std::string line;
    for (const unsigned char byte : sum) line += {"0123456789abcdef"[byte / 16], "0123456789abcdef"[byte % 16]};
    line += "  " + pack + ".pack\n";
    return readFile(builtPacks() / "SHA256SUMS").value_or("").find(line) != std::string::npos;
}

void Delivery::discard(const std::string& pack) {
    std::error_code error; // there may be none
    if (isPackName(pack)) fs::remove(fetchedPacks() / (pack + ".pack"), error);
}

PackSize::PackSize(const std::string& pack) : transfer_(std::make_unique<Transfer>(addressOf(pack), "")) {
    if (!isPackName(pack)) state = State::Failed;
}
PackSize::~PackSize() = default;

void PackSize::step() {
    const std::string trouble = Device::fact("delivery");
    if (state != State::Asked || trouble == "silent") return;
    transfer_->step();
    if (!Device::isOn("network") || trouble == "unknown")
        state = State::Failed;
    else if (transfer_->done)
        state = transfer_->error.empty() ? State::Known : State::Failed;
    bytes = transfer_->bytes;
}

PackFetch::PackFetch(const std::string& pack) : pack_(pack) { Device::note("fetch " + pack); }

PackFetch::~PackFetch() {
    if (state != State::Stored && state != State::Failed) Device::note("cancel " + pack_);
}

void PackFetch::step(float seconds) {
    if (state == State::Stored || state == State::Failed) return;
    const std::string trouble = Device::fact("delivery");
    if (!isPackName(pack_)) return fail("that is no name of a pack");
    if (Storage::folder().empty()) return fail("the app's data folder is not open");
    if (!Device::isOn("network")) return fail("there is no network");
    if (!Device::isOn("wifi") && !mobileData_) {
        state = State::WaitingForWifi;
        return;
    }
    if (trouble == "silent") return;
    if (!transfer_) {
        std::error_code error; // shows when the file is written
        fs::create_directories(fetchedPacks(), error);
        discardOtherVersions();
        transfer_ = std::make_unique<Transfer>(addressOf(pack_), (fetchedPacks() / (pack_ + ".pack")).string());
    }
    state = State::Retrieving;
    if (trouble == "stuck" || (trouble == "dying" && progress >= 0.5f)) return;
    if (trouble == "error" && progress >= 0.5f) return fail("the connection broke off");
    // A fetch that takes its time looks like one from afar.
    elapsed_ += seconds;
    const float wanted = trouble == "error" || trouble == "dying" ? 1 : std::strtof(trouble.c_str(), nullptr);
    const float allowed = wanted > 0 ? std::min(elapsed_ / wanted, 1.f) : 1;
    if (allowed < 1) {
        progress = allowed;
        return;
    }
    transfer_->step();
    progress = std::max(progress, transfer_->progress);
    if (!transfer_->done) return;
    if (!transfer_->error.empty()) return fail(transfer_->error);
    progress = 1;
    state = State::Stored;
    transfer_.reset();
}

void PackFetch::fail(std::string why) {
    state = State::Failed;
    error = std::move(why);
    transfer_.reset();
    log("the content pack " + pack_ + " cannot be fetched: " + error);
}

MobileDataQuestion::MobileDataQuestion() { Device::note("ask about mobile data"); }

void MobileDataQuestion::step(float seconds) {
    elapsed_ += seconds;
    if (answer == Answer::Open && elapsed_ >= QuestionSeconds)
        answer = Device::isOn("consent") ? Answer::Yes : Answer::No;
}

} // namespace stage
