// Screens are designed from left to right. In Arabic, Persian and Urdu these components turn parts of them round.
#pragma once

#include "base/Singleton.h"

namespace abacoro {

// Moves an element to the other side of its parent: its anchor, its place and the side on which its text begins.
// Attributes: text="no" (the text stays on its side), mirror="yes" (the picture itself is mirrored, too),
// prose="yes" (also in Hebrew, whose screens are not turned round but whose paragraphs begin at the right).
class LTR_RTL_Arabic : public Component {
public:
    bool IsTextDirectionChange = true;
    bool IsDirectionChange = false;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void activated() override;
    // Brings the element to the side that the current language asks for.
    void ChangeAnchor();

private:
    void changeSide();
    bool turned_ = false, isProse_ = false;
};

// What is mirrored as long as the language is. Attribute: delay, in seconds.
class MirroredWithLanguage : public Component {
public:
    float Delay = 0;
    bool IsDirectionChange = false; // it is mirrored now

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void activated() override;
    void ChangeDirection();

protected:
    virtual void turn() = 0;
};

// Mirrors a container but not what its children show.
class MirrorDirectionForAllChild : public MirroredWithLanguage {
protected:
    void turn() override;
};

// Mirrors one object, and puts it where it belongs then. Attribute: place.
class MirrorDirectionForSingleObject : public MirroredWithLanguage {
public:
    Vec2 PositionUpdate; // 0 0: it stays where it is

    void read(const Attributes& attributes) override;

protected:
    void turn() override;
};

} // namespace abacoro
