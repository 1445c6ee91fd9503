// Hands out all its things in random order before one comes again.
#pragma once

#include <random>
#include <utility>
#include <vector>

#include "base/Stage.h"
#include "stage/scene/World.h"

namespace abacoro {

template <class T> class Bag {
public:
    explicit Bag(std::vector<T> things = {}) : all_(std::move(things)) {}
    // From the source that questions and rewards draw from.
    T draw() { return drawFrom(world().chance); }
    // The same for decoration: questions and rewards stay as they would be without it.
    T drawForShow() { return drawFrom(world().decoration); }

private:
    T drawFrom(std::mt19937& source) {
        if (left_.empty()) left_ = all_;
        const std::size_t others = left_.size() - 1;
        const std::size_t picked = others > 0 ? std::uniform_int_distribution<std::size_t>(0, others)(source) : 0;
        const T drawn = left_[picked];
        left_.erase(left_.begin() + std::ptrdiff_t(picked));
        return drawn;
    }

    std::vector<T> all_, left_;
};

} // namespace abacoro
