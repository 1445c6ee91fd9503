#include "stage/base/Log.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <utility>

namespace stage {
namespace {
constexpr std::size_t MostUntaken = 100;

struct Record {
    std::mutex lock;
    int count = 0;
    std::string last;
    std::vector<std::string> untaken;
    std::set<std::string, std::less<>> once;
};
Record& record() {
    static Record only;
    return only;
}
} // namespace

void log(std::string_view line) {
    Record& r = record();
    const std::lock_guard hold(r.lock);
    ++r.count;
    r.last = line;
    if (r.untaken.size() < MostUntaken) r.untaken.emplace_back(line);
    std::fprintf(stderr, "%s\n", r.last.c_str());
}

void logOnce(std::string_view line) {
    {
        Record& r = record();
        const std::lock_guard hold(r.lock);
        if (!r.once.emplace(line).second) return;
    }
    log(line);
}

int logCount() {
    Record& r = record();
    const std::lock_guard hold(r.lock);
    return r.count;
}
std::string lastLog() {
    Record& r = record();
    const std::lock_guard hold(r.lock);
    return r.last;
}

std::vector<std::string> takeLog() {
    Record& r = record();
    const std::lock_guard hold(r.lock);
    return std::exchange(r.untaken, {});
}

void forgetLog() {
    Record& r = record();
    const std::lock_guard hold(r.lock);
    r.once.clear();
}

} // namespace stage
