// A character on a node, such as Tovik. Its feet stand on the node's pivot.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/scene/Component.h"
#include "stage/scene/Event.h"
#include "stage/scene/Routine.h"

namespace stage {

class FigurePlayer;
struct FigureNotice;

// Template attributes: figure (Tovik, Mirel …), clip and loop="yes" to begin with, base, and either height (in canvas
// units, at scale 1) or place: one of the places that the figure's own file lists with the scale that the games use
// there.
//
// On a hidden node it stands still and gives no notices; shown again it goes on. Its mouth moves while a line of its
// voice sounds.
class Figure : public Component {
public:
    Figure();
    ~Figure() override;

    // The rules of these stand in FigurePlayer.h. A name without a clip is logged and changes nothing.
    void play(std::string_view clip, bool loop = false);
    Waiting playToEnd(std::string_view clip); // a routine goes on when it is over
    void playInTurn(const std::vector<std::string>& clips, bool loopsLast = false);
    void queue(std::string_view clip, bool loop = false);
    void clear();
    bool has(std::string_view clip) const;
    float length(std::string_view clip) const;
    std::string_view current() const;

    // Keeps the figure in a boat or at a trolley: this clip lies under every other, which adds its gestures to it. An
    // empty name takes it away.
    void setBase(std::string_view clip);

    // With the clip's name, as its file writes it.
    Event<const std::string&> clipStarted;
    Event<const std::string&> clipCompleted; // at every end of a looped clip too
    Event<const std::string&> clipInterrupted;
    Event<const std::string&, const std::string&> clipEvent; // clip, event

    const std::string& figure() const { return figure_; }
    void setFigure(std::string_view name);
    void setPlace(std::string_view place);

    // Where something of the figure is at this moment, painted or not, in the node's coordinates: head, crown, mouth,
    // neck, belly, seat, feet, leftFoot, rightFoot, hands, leftHand, rightHand, or the tip of a prop by the prop's
    // name. Any other name is logged. A child with <OnFigure point="leftHand"/> stays there by itself.
    Vec2 point(std::string_view name) const;

    // Code takes over where a prop is, such as the hook at the end of a line, until it gives it back to the clips. In
    // the node's coordinates; one prop at a time.
    void place(std::string_view prop, Vec2 at);
    void release(std::string_view prop);

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void deactivated() override;
    void animate(float seconds) override;
    void draw(Painter& painter, const Affine& place, Color tint) override;

private:
    void tell(const FigureNotice& notice);
    bool known(std::string_view clip) const;
    float scale() const;

    std::string figure_;
    float height_ = 400;        // canvas units at scale 1
    std::optional<Vec2> stood_; // on the canvas, a frame ago
    std::unique_ptr<FigurePlayer> player_;
};

} // namespace stage
