// A content pack of pictures that is fetched only when a grown-up asks for one of them. A device key remembers which
// were asked for, in the order of asking and behind a "1" that is always there: "1,5,3".
#pragma once

#include "base/Stage.h"
#include "content/packs/GameAssetManager.h"
#include "stage/scene/Routine.h"

namespace abacoro::rewards {

struct AskedPack {
    const char *name, *key;

    // Null while it is not on the device.
    const ContentPack* content() const { return GameAssetManager::GetContentPackForName(name); }
    bool wasAskedFor(int id) const;
    // Goes before all other packs, and ends at once if this one is there. Only what has come is remembered.
    Routine fetchFor(int id) const;
    // For the start of the app: one that was here before and has gone from the device comes again, without a word.
    Routine restore() const;
};

} // namespace abacoro::rewards
