/*
 * Keeps the motion kinds of all themes in one map by name, filled as FigureMotions objects are
 * constructed and searched by motionNamed.
 */
#include "stage/figure/FigureMotions.h"

#include <map>

#include "stage/base/Log.h"
#include "stage/figure/FigureLook.h"

namespace stage {

namespace {
std::map<std::string_view, FigureMotionKind>& library() {
    // Made on first use, so it exists whichever file's FigureMotions is constructed first.
    static std::map<std::string_view, FigureMotionKind> kinds;
    return kinds;
}
} // namespace

FigureMotions::FigureMotions(std::initializer_list<FigureMotionKind> kinds) {
    // The first kind of a name stays; a later one is only logged. Keys view the text of kind.name,
    // which must outlive the map.
    for (const FigureMotionKind& kind : kinds)
        if (!library().try_emplace(kind.name, kind).second) logOnce("two motions are called " + std::string(kind.name));
}

const FigureMotionKind* motionNamed(std::string_view name) {
    const auto found = library().find(name);
    return found == library().end() ? nullptr : &found->second;
}

int thingNamed(std::string_view name, const FigureLook& figure) { return figure.part(name); }

} // namespace stage
