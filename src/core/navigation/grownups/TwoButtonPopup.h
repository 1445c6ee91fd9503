// A popup with a picture, a text and two buttons: <TwoButtonPopup/> on a screen that has Templates/GrownUps/Ask in it.
// Either button closes it. With address="shop" the green one then leaves by that link; a screen that wants something
// else derives from this class.
#pragma once

#include <string>

#include "core/navigation/grownups/Popup.h"

namespace abacoro {

class TwoButtonPopup : public Popup {
public:
    void read(const Attributes& attributes) override;

protected:
    void created() override;
    virtual void onYes();
    virtual void onNo();
    Child<Button> yes_{this, "WindowContent/btn_Yes"}, no_{this, "WindowContent/btn_No"};

private:
    std::string address_;
};

} // namespace abacoro
