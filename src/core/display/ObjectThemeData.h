#pragma once

#include <vector>

#include "data/ConstantData.h"

namespace abacoro {

// Hides its node outside the themes that it belongs to: <ObjectThemeData themes="Easter SpringTheme"/>. Without the
// attribute that is "Regular".
class ObjectThemeData : public Component {
public:
    void read(const Attributes& attributes) override;

protected:
    void activated() override;

private:
    std::vector<Themes> themes_;
};

} // namespace abacoro
