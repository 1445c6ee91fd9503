#include "stage/Memory.h"

#include <malloc.h>

#include "stage/text/Fonts.h"

namespace stage {
namespace {

#ifdef __GLIBC__
// How the C library keeps freed memory. It has to be told before there is a second thread.
[[maybe_unused]] const bool isTold = [] {
    // One heap for all: otherwise every thread keeps the room of the pictures that it has read.
    mallopt(M_ARENA_MAX, 1);
    // Large blocks come from the system and go back to it at once.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    // What the graphics library takes and frees in every frame stays: fetching it anew takes longer than the drawing.
    mallopt(M_TRIM_THRESHOLD, 4 << 20);
    return true;
}();
#endif

} // namespace

void giveMemoryBack() {
    Fonts::closeUnused();
#ifdef __GLIBC__
    malloc_trim(0); // by itself, the C library only gives back what lies behind the last block in use
#endif
}

} // namespace stage
