// What the popups share that point out one button of the home screen.
#pragma once

#include "core/navigation/HomeCues.h"
#include "core/navigation/grownups/GrownUpTaps.h"

namespace abacoro {

// All is dark but the light, which is a button itself and stays over the one that is pointed out. After the popup the
// friends may introduce themselves.
class HomeSpotlight : public Component {
protected:
    // The name of the button, as for HomeCues::button, and the paths of the light and of the popup's close button.
    HomeSpotlight(std::string_view button, std::string_view light, std::string_view close)
        : light_(this, light), close_(this, close), name_(button) {}

    void created() override {
        light_->clicked.subscribe(*this, [this] { lightTapped(); });
        closeAtTap(*close_);
    }
    void started() override { button_ = HomeCues::button(name_); }
    // Its button may still be on its way in, and the window may change its shape.
    void arrange() override {
        if (button_) light_->node().setPosition(button_->position());
    }
    void deactivated() override { HomeCues::OnCharacterIntroDue.raise(); }

    virtual void lightTapped() = 0;

    Ref<Node> button_; // null if it is not shown
    Child<Button> light_;

private:
    Child<Button> close_;
    std::string_view name_;
};

} // namespace abacoro
