#include "stage/base/Log.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace stage {
namespace {
struct Record {
    std::mutex lock;
    int count = 0;
    std::string last;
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

int logCount() { return record().count; }
const std::string& lastLog() { return record().last; }

} // namespace stage
