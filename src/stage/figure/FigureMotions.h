// The library of motions that all clips are made of. Each file in motions/ adds those of one theme.
#pragma once

#include <initializer_list>

#include "stage/figure/FigureClip.h"

namespace stage {

struct FigureMotionKind {
    enum class Sides { Both, Left, None }; // what it does when its line names no side
    enum class Trait {
        Plain,
        Rhythm,      // every figure does it a little earlier or later than the others
        HidesBefore, // there is no figure before it begins
        Scenery,     // only films show it
    };
    const char* name;
    FigureMotion motion;
    float perSecond; // how often it repeats unless the line says so; 0: it doesn't
    Sides sides;
    Trait trait = Trait::Plain;
    // For motions that have something to choose, a face or a thing: its number, -1 for an unknown one.
    int (*pick)(std::string_view name, const FigureLook& figure) = nullptr;
};

// One of these beside the motions of a file makes them known to all clips.
struct FigureMotions {
    FigureMotions(std::initializer_list<FigureMotionKind> kinds);
};

// Null if there is none of this name.
const FigureMotionKind* motionNamed(std::string_view name);

// What motions with a prop pick it with.
int thingNamed(std::string_view name, const FigureLook& figure);

// The entry of this name in a table, null if it has none.
template <class Entry, std::size_t Count> const Entry* named(const Entry (&table)[Count], std::string_view name) {
    for (const Entry& entry : table)
        if (name == entry.name) return &entry;
    return nullptr;
}

// Picks an entry of a table by its name.
template <const auto& Table> int oneOf(std::string_view name, const FigureLook&) {
    const auto* entry = named(Table, name);
    return entry ? int(entry - Table) : -1;
}

} // namespace stage
