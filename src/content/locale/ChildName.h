// The name under which a screen shows a child. The first child is "Child 1" until a grown-up says better. That is the
// name of its document, too, so it stays, and only reads differently in each language, unless another child is called
// just that.
#pragma once

#include <string>

namespace abacoro {

std::string shownName(const std::string& child);
// The same inside a sentence: no line ends between "Child" and "1".
std::string nameInSentence(const std::string& child);

} // namespace abacoro
