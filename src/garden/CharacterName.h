#pragma once

namespace abacoro::garden {

// Only the first two come into the garden.
enum class CharacterName { Tovik, Mirel, Gorvo, None };

} // namespace abacoro::garden
