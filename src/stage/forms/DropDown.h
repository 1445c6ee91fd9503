// Shows one of several texts, and the list of all of them when it is pressed. Its children:
//
//     Label                                  the chosen text
//     Template                               hidden; the open list is a copy of it, called "Dropdown List"
//     Template/Viewport                      a ScrollView
//     Template/Viewport/Content              an Arrangement of one column that fits its height
//     Template/Viewport/Content/Item         a Toggle with the text "Item Label"
//
// In the open list the pattern stays hidden as the first item, so that option v is child v + 1. The list is no higher
// than its items need. A touch beside it closes it, and reaches nothing that is painted behind the drop-down.
#pragma once

#include <string>
#include <vector>

#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace stage {

class DropDown : public Button {
public:
    Event<int> changed; // whoever changed it; after a choice, while the list is still there
    Event<> opened, closed;

    const std::vector<std::string>& options() const { return options_; }
    void setOptions(std::vector<std::string> options); // the first is chosen, without a notice
    int value() const { return value_; }
    void set(int value);

    Node* list() const { return list_.get(); } // null while it is closed
    void open();
    void close();

    void copied(const Component& original) override;
    void created() override;
    void deactivated() override;
    void frame() override;
    void onEnter(const Pointer& pointer) override;
    void onClick(const Pointer& pointer) override;

private:
    void addItem(Node& pattern, int value);
    void showChoice();

    Child<Text> label_{this, "Label"};
    Child<Node> template_{this, "Template"};
    Ref<Node> list_, blocker_;
    std::vector<std::string> options_;
    int value_ = 0;
};

} // namespace stage
