// Writes down what its fields and its drop-down tell, for the play that tries them.
#include "stage/forms/DropDown.h"
#include "stage/forms/TextField.h"
#include "stage/scene/Template.h"

namespace {

using namespace stage;

class Form : public Component {
public:
    void started() override {
        age_->accepts = [](char32_t letter) { return letter >= '0' && letter <= '9'; };
        age_->changed.subscribe(*this, [this](const std::string& age) { told_->setText("age " + age); });
        name_->ended.subscribe(*this, [this](const std::string& name) { told_->setText("hello " + name); });
        children_->setOptions({"Mia", "ليلى", "आरव"});
        children_->changed.subscribe(*this, [this](int value) { told_->setText("child " + std::to_string(value)); });
    }

private:
    Child<Text> told_{this, "Told"};
    Child<TextField> name_{this, "Name"}, age_{this, "Age"};
    Child<DropDown> children_{this, "Children"};
};
const ComponentType<Form> type{"Form"};

} // namespace
