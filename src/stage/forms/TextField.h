// A place to write in, with the keyboard or an input method:
//
//     <node name="InputField" size="480 84">
//       <Picture …/> <TextField limit="20"/>
//       <node name="Placeholder" stretch="all" size="-48 0"><Text id="txtEnterNm"/></node>
//       <node name="Text" stretch="all" size="-48 0"><Text size="40"/></node>
//     </node>
//
// "Text" shows as much as it has room for, always with the caret; its plain value is the whole text. The placeholder
// may be missing. limit counts letters; with lines="yes" the text wraps and Enter begins a new line.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "stage/scene/Event.h"
#include "stage/scene/Focusable.h"
#include "stage/text/Text.h"

namespace stage {

class TextField : public Focusable {
public:
    TextField() { catchesTouches = true; }

    Event<std::string> changed; // whoever changed it
    Event<> began;
    // By Enter, Tab, a touch beside it, or because it lost the focus or was hidden.
    Event<std::string> ended;
    // Asked about every letter that is typed; without it, all are taken.
    std::function<bool(char32_t)> accepts;

    std::string text() const;
    void setText(std::string_view text);
    void edit(); // with the caret at the end
    void finish();

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void frame() override;
    void arrange() override;
    void deactivated() override { finish(); }
    void onClick(const Pointer& pointer) override;
    void onSubmit() override { edit(); }
    void onDeselect() override { finish(); }
    void draw(Painter& painter, const Affine& place, Color tint) override;

private:
    struct Line {
        std::size_t first, end; // letters of the draft
    };
    void takeKeys();
    void press(const std::string& key);
    void insert(std::u32string_view typed);
    void show();
    Line lineFrom(std::size_t first) const;
    void scrollSideways(std::size_t caret);
    void wrap(std::size_t caret);
    std::string part(std::size_t first, std::size_t end) const;
    float widthOf(std::size_t first, std::size_t end) const;
    Vec2 placeOf(std::size_t row, std::size_t letter) const; // on the base line, from the middle of the text's box

    Child<Text> shown_{this, "Text"};
    Child<Node> placeholder_{this, "Placeholder", Need::Optional};
    std::size_t limit_ = 0;
    bool wraps_ = false, isEditing_ = false;

    std::u32string letters_;
    std::size_t caret_ = 0;
    std::string composed_;
    std::u32string draft_;    // the letters, and at the caret what the input method is still composing
    std::vector<Line> lines_; // those that are seen
    Vec2 caretAt_;
    mutable TextBlock ruler_;
    Vec2 box_; // for which the lines were made

    std::string heldKey_;
    double repeatsAt_ = 0, blinksFrom_ = 0; // real time
    long beganIn_ = 0;                      // that frame's keys opened the field, and are not written into it
};

} // namespace stage
