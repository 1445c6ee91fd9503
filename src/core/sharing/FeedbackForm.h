// A few lines from a grown-up to us: Templates/GrownUps/FeedbackForm. What does not arrive stays in its field, with a
// notice, to be sent again.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/device/Device.h"
#include "stage/forms/TextField.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

// What all forms say of their sender.
inline constexpr const char *ProductName = "Abacoro", *PlatformName = "Google";

// Attributes: address (its name in Addresses.xml) and path (on that host).
class FeedbackForm : public Component {
public:
    void read(const Attributes& attributes) override;
    bool hasHost() const;

    std::string language; // as this host wants it named
    Event<> arrived;

protected:
    void created() override;

private:
    void showSendButton();
    void OnSendBtnClick();
    void onAnswer(const Device::Answer& answer);

    Child<TextField> field_{this, "InputField"};
    Child<Button> send_{this, "sendButton"};
    Child<Node> sending_{this, "sending"}, trouble_{this, "trouble"};
    std::string address_, path_;
    bool isSending_ = false;
};

} // namespace abacoro
