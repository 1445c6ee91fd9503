// What there is to count. A kind's name is that of its clip in the voice packs.
#pragma once

#include <string>

#include "base/Bag.h"
#include "base/Lists.h"
#include "stage/base/Geometry.h"

namespace abacoro {

inline constexpr int MostThings = 20; // that a group has

// For two groups side by side: a kind that has two looks, and a colour for the number of each group.
struct ThingPair {
    static constexpr int Count = 20;
    int index = 0; // from 0 to Count - 1

    ThingPair next() const { return {(index + 1) % Count}; }
    const char* name() const;
    std::string picture(int group) const;
    Color color(int group) const;
    Color paper(int group) const; // the same, pale
};

// For a single group: each number has five kinds of its own, large ones for few and small ones for many.
struct ThingKind {
    static constexpr int Variants = 5;
    int count = 1, variant = 1; // both from 1

    const char* name() const;
    std::string textId() const;
    std::string picture() const;
};

// Gives each of the five variants once, in any order, and then all of them again.
struct VariantPool : Bag<int> {
    VariantPool() : Bag(numbersBetween(1, ThingKind::Variants)) {}
};

} // namespace abacoro
