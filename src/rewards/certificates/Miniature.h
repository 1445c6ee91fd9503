// What stands for a certificate on cards and notices: a small picture of it, which needs no pack, and its task.
#pragma once

#include "base/Stage.h"
#include "stage/text/Text.h"

namespace abacoro::rewards {

// Null for a number that is no certificate's. One that is not earned yet is grey, and its friend is missing.
Node* placeMiniature(int number, Node& parent, bool isEarned = true);
// What is asked for the certificate, or what was done for it.
void writeTask(Text& text, int number, bool isEarned);

} // namespace abacoro::rewards
