#include "stage/device/Transfer.h"

#include <algorithm>

#include <unistd.h>

#include "stage/base/Reading.h"

namespace stage {
namespace {
std::size_t ignore(char*, std::size_t, std::size_t size, void*) { return size; }
} // namespace

Transfer::Transfer(const std::string& address, const std::string& target) : target_(target) {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)started;
    many_ = curl_multi_init();
    one_ = curl_easy_init();
    curl_easy_setopt(one_, CURLOPT_URL, address.c_str());
    curl_easy_setopt(one_, CURLOPT_PROTOCOLS_STR, "https,http,file");
    curl_easy_setopt(one_, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(one_, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(one_, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(one_, CURLOPT_CONNECTTIMEOUT, 15L);
    if (target.empty()) {
        curl_easy_setopt(one_, CURLOPT_NOBODY, 1L);
        curl_easy_setopt(one_, CURLOPT_WRITEFUNCTION, ignore); // the header of a file counts as its content
    } else {
        file_ = std::fopen(fresh().c_str(), "wb");
        curl_easy_setopt(one_, CURLOPT_WRITEDATA, file_);
    }
    curl_multi_add_handle(many_, one_);
}

Transfer::~Transfer() {
    curl_multi_remove_handle(many_, one_);
    curl_easy_cleanup(one_);
    curl_multi_cleanup(many_);
    if (file_) std::fclose(file_);
    if (!target_.empty()) std::remove(fresh().c_str()); // what never got whole
}

void Transfer::step() {
    if (done) return;
    if (!target_.empty() && !file_) return finish("cannot be written");
    int running = 0, waiting = 0;
    curl_multi_perform(many_, &running);
    curl_off_t size = 0, received = 0;
    curl_easy_getinfo(one_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    curl_easy_getinfo(one_, CURLINFO_SIZE_DOWNLOAD_T, &received);
    if (std::max(size, received) > curl_off_t(LargestFile)) return finish("it is too large");
    bytes = std::max<std::int64_t>(size, 0);
    progress = size > 0 ? float(received) / float(size) : 0;
    if (const CURLMsg* message = curl_multi_info_read(many_, &waiting); message && message->msg == CURLMSG_DONE)
        finish(message->data.result == CURLE_OK ? "" : curl_easy_strerror(message->data.result));
}

void Transfer::finish(std::string trouble) {
    done = true;
    if (file_) {
        const bool whole = std::fflush(file_) == 0 && ::fsync(fileno(file_)) == 0;
        const bool closed = std::fclose(file_) == 0;
        file_ = nullptr;
        const bool stored = trouble.empty() && whole && closed && std::rename(fresh().c_str(), target_.c_str()) == 0;
        if (trouble.empty() && !stored) trouble = "cannot be written";
    }
    error = std::move(trouble);
}

} // namespace stage
