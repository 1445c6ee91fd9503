// While one of these exists, other fingers count for nothing as long as one is down.
#pragma once

namespace stage {

class OneFinger {
public:
    OneFinger() { ++asked_; }
    ~OneFinger() { --asked_; }
    OneFinger(const OneFinger&) = delete;
    OneFinger& operator=(const OneFinger&) = delete;

    static bool isAsked() { return asked_ > 0; }

private:
    static inline int asked_ = 0;
};

} // namespace stage
