#include "stage/Memory.h"

#include <malloc.h>

#include "stage/text/Fonts.h"

namespace stage {

void giveMemoryBack() {
    Fonts::closeUnused();
#ifdef __GLIBC__
    malloc_trim(0); // by itself, the C library only gives back what lies behind the last block in use
#endif
}

} // namespace stage
