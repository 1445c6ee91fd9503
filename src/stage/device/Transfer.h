// One file on its way to the disk, from the web or from this machine. The target is there only once it is whole.
#pragma once

#include <cstdint>
#include <cstdio>
#include <string>

#include <curl/curl.h>

namespace stage {

class Transfer {
public:
    // Without a target only the size is asked.
    Transfer(const std::string& address, const std::string& target);
    Transfer(const Transfer&) = delete;
    ~Transfer();

    void step(); // takes what has come, without waiting

    bool done = false;
    std::string error;
    std::int64_t bytes = 0;
    float progress = 0;

private:
    std::string fresh() const { return target_ + ".new"; }
    void finish(std::string trouble);

    std::string target_;
    std::FILE* file_ = nullptr;
    CURLM* many_ = nullptr;
    CURL* one_ = nullptr;
};

} // namespace stage
