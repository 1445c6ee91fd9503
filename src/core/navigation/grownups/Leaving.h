// The way out of the app by a link. No child takes it alone.
#pragma once

#include <functional>
#include <string>

#include "base/Stage.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

// Inside the grown-ups' panel the link opens at once; anywhere else the gate asks first. An empty one does nothing.
void leaveBy(const std::string& link);

// Beside a <Button/>: <LeadsTo address="shop"/>, by its name in Addresses.xml. A press leaves by that link. Without an
// address the node hides itself, so a row or grid closes the gap.
class LeadsTo : public Component {
public:
    void read(const Attributes& attributes) override;
    std::string link() const;
    // False if there are such buttons on the page, but none has an address: a tab or heading for them is of no use.
    static bool isWorthShowing(const Node& page);

    std::function<void()> instead; // of what a press does, for a screen with its own pace

protected:
    void created() override;

private:
    Child<Button> button_{this, ""};
    std::string address_;
};

} // namespace abacoro
