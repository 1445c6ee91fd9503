// What kind of build this is. A constant rather than #ifdef, so that both branches are always compiled.
#pragma once

namespace abacoro {

#ifdef NDEBUG
inline constexpr bool IsDevelopmentBuild = false;
#else
inline constexpr bool IsDevelopmentBuild = true;
#endif

} // namespace abacoro
