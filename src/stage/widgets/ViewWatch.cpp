#include "stage/widgets/ViewWatch.h"

#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace stage {
namespace {
const ComponentType<ViewWatch> type{"ViewWatch"};
}

void ViewWatch::arrange() { note(node().canvasRect().overlaps(world().canvas().rect())); }

void ViewWatch::note(bool inView) {
    if (std::exchange(isInView_, inView) != inView) changed.raise(inView);
}

} // namespace stage
