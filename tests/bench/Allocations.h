#pragma once

namespace bench {

// How often this thread has asked for memory with `new` so far.
long allocations();

} // namespace bench
