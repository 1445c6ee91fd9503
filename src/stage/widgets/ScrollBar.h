// Shows where a ScrollView stands and moves it: <ScrollBar view="List"/>, by the view's path from the bar's parent.
// The child "Handle" is as long a part of the bar as the view shows of its content, and hidden when that is all.
#pragma once

#include <string>

#include "stage/widgets/Layout.h"

namespace stage {

class ScrollBar : public Component {
public:
    ScrollBar() { catchesTouches = true; }
    bool interactable = true;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override { *this = static_cast<const ScrollBar&>(original); }
    void created() override;
    void arrange() override;
    void onDown(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override { follow(pointer); }

private:
    float along(Vec2 pair) const { return view_->vertical ? pair.y : pair.x; }
    float partAt(const Pointer& pointer) const; // of the bar, from its left or lower end
    float handlePart() const;
    void follow(const Pointer& pointer);

    Child<Node> handle_{this, "Handle"};
    std::string viewPath_;
    Ref<ScrollView> view_;
    float grip_ = 0; // from the beginning of the handle to the finger
};

} // namespace stage
