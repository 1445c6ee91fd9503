// The face of a certificate: its picture, its date, and the field for the child's name, which is the same on all of
// that child's certificates.
#pragma once

#include "base/Stage.h"
#include "stage/forms/TextField.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {

class CertificateScript : public Component {
public:
    // Null, and a line in the log, if there is no such face.
    static CertificateScript* make(int number, Node& parent);

    bool isForPaper = false; // without pen, hand and placeholder
    Event<> nameStored;

    Child<TextField> InputField{this, "InputField"};
    Child<Button> EditIcon{this, "InputField/EditIcon"};

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const CertificateScript&>(original); }

protected:
    void created() override;
    void started() override;

private:
    void writeDate();
    void fitName();
    void endInput(const std::string& typed);

    int number_ = 0;
    float largestName_ = 0;
    Child<Picture> picture_{this, "certificate_Image"};
    Child<Text> date_{this, "Words/txt_date"}, middle_{this, "Words/txt_middle"}, bottom_{this, "Words/txt_bottom"},
        name_{this, "InputField/Text"};
    Child<Node> hand_{this, "HandParent"}, placeholder_{this, "InputField/Placeholder"};
};

} // namespace abacoro::rewards
