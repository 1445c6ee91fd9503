// Praise for right answers, a different line each time.
#pragma once

#include "base/Singleton.h"

namespace abacoro {

class MotivationSoundsManager : public Singleton<MotivationSoundsManager> {
public:
    void PlayCorrectMotivationSound();

private:
    std::size_t correctMotivationIndex = 0;
};

} // namespace abacoro
