// Place and size of single things on screens of another shape:
//     <ObjectPosition ExtraTall="0 -40" Tall="0 -20"/>  <ObjectScale ExtraTall="0.8"/>
// A class that is not named keeps what the template gives the node.
#pragma once

#include <array>
#include <cmath>
#include <optional>

#include "core/display/ResolutionDetector.h"

namespace abacoro {

class ShapeFitter : public Component {
public:
    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;

protected:
    void activated() override;
    virtual void apply(Vec2 value) = 0;
    virtual Vec2 present() const = 0;

private:
    void fit();
    std::array<std::optional<Vec2>, 8> values_; // by ScreenType
    std::optional<Vec2> otherwise_;
};

class ObjectPosition : public ShapeFitter {
protected:
    void apply(Vec2 value) override { node().setAnchored(value); }
    Vec2 present() const override { return node().anchored(); }
};

// A node that is mirrored for languages from right to left stays mirrored.
class ObjectScale : public ShapeFitter {
protected:
    void apply(Vec2 value) override { node().setScale({std::copysign(value.x, node().scale().x), value.y}); }
    Vec2 present() const override { return node().scale(); }
};

// Keeps a node that fills the screen inside of what can be seen: no cut-outs, no round corners. With
// least="1136 640" it is never smaller than that inside: where cut-outs leave less, all of it is scaled down.
class SafeArea : public Component {
public:
    void read(const Attributes& attributes) override;

protected:
    void activated() override;

private:
    void fit();
    Vec2 least_;
};

} // namespace abacoro
