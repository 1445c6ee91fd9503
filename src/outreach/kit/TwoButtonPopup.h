// A popup with a picture, a text and two buttons: <TwoButtonPopup/> on a screen that has Templates/GrownUps/Ask in it.
// Either button closes it. With address="shop" the green one then leaves by that link; a screen that wants something
// else derives from this class.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/widgets/Controls.h"

namespace abacoro::outreach {

class TwoButtonPopup : public Component {
public:
    void read(const Attributes& attributes) override;

protected:
    void created() override;
    virtual void onYes();
    virtual void onNo();

    // Whether a press counts now; if so it clicks, and closes the input gate for so long.
    bool takesPress(float blocks);
    // The popup is gone when `then` runs, so that must not refer to it.
    void closeAfter(float delay, std::function<void()> then = {});

private:
    Child<Button> yes_{this, "WindowContent/btn_Yes"}, no_{this, "WindowContent/btn_No"};
    std::string address_;
};

} // namespace abacoro::outreach
