// The library of motions that all clips are made of.
#pragma once

#include "stage/figure/FigureClip.h"

namespace stage {

struct FigureMotionKind {
    enum class Sides { Both, Left, None }; // what it does when its line names no side
    const char* name;
    FigureMotion motion;
    float perSecond; // how often it repeats unless the line says so; 0: it doesn't
    Sides sides;
    // For motions that have something to choose, a face or a thing: its number, -1 for an unknown one.
    int (*pick)(std::string_view name, const FigureLook& figure) = nullptr;
    bool hidesBefore = false;
};

// What motions with a prop pick it with.
int thingNamed(std::string_view name, const FigureLook& figure);

// Null if there is none of this name.
const FigureMotionKind* motionNamed(std::string_view name);

// The entry of this name in a table, null if it has none.
template <class Entry, std::size_t Count> const Entry* named(const Entry (&table)[Count], std::string_view name) {
    for (const Entry& entry : table)
        if (name == entry.name) return &entry;
    return nullptr;
}

} // namespace stage
