// Asks for a child's name: a new child's, or another one for a child who is there. A name that will not do gets a word
// on why, which stays until the next letter is typed, and changes nothing.
#pragma once

#include <string>

#include "parents/children/ChildrenPopup.h"
#include "stage/forms/TextField.h"

namespace abacoro::parents {

class NamePopup : public ChildrenPopup {
public:
    std::string OldName; // set by whoever opens it to rename; empty for a new child

protected:
    void created() override;
    void started() override;

private:
    std::string typedName() const;
    void followTyping();
    void confirm();
    void tell(const char* textId);

    Child<TextField> InputField{this, "WindowContent/Form/InputField"};
    Child<Text> AlreadyAddText{this, "WindowContent/Form/AlreadyAddText"};
    Child<Button> clear_{this, "WindowContent/Form/btn_Clear"};
    Child<Button> confirm_{this, "WindowContent/Form/btn_Confirm"};
};

} // namespace abacoro::parents
