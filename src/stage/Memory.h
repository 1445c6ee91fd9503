// Memory that is no longer needed.
#pragma once

namespace stage {

// Closes what was kept open for screens that are gone, and hands free memory back to the system. It takes a few
// milliseconds, so it is for a quiet moment.
void giveMemoryBack();

} // namespace stage
