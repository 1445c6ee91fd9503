// A character on a node, such as Tovik. Its feet stand on the node's pivot.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "stage/figure/FigurePlayer.h"
#include "stage/scene/Component.h"
#include "stage/scene/Event.h"

namespace stage {

// Template attributes: figure (Tovik, Mirel …), clip and loop="yes" to begin with, and either height (in canvas units,
// at scale 1) or place: one of the places that the figure's own file lists with the scale that the games use there.
//
// On a hidden node it stands still and gives no notices; shown again it goes on. Its mouth moves while a line of its
// voice sounds.
class Figure : public Component {
public:
    // The rules of these stand in FigurePlayer.h. A name without a clip is logged and changes nothing.
    void set(std::string_view clip, bool loop = false);
    void queue(std::string_view clip, bool loop = false);
    void clear();
    // At once, whatever runs, and without telling that something was interrupted.
    void play(std::string_view clip, bool loop = false);
    bool has(std::string_view clip) const;
    float length(std::string_view clip) const { return has(clip) ? player_->length(clip) : 0; }
    std::string_view current() const { return player_ ? player_->current() : std::string_view(); }

    // With the clip's name, as its file writes it.
    Event<const std::string&> clipStarted;
    Event<const std::string&> clipCompleted; // at every end of a looped clip too
    Event<const std::string&> clipInterrupted;
    Event<const std::string&, const std::string&> clipEvent; // clip, event

    const std::string& figure() const { return figure_; }
    void setFigure(std::string_view name);
    void setPlace(std::string_view place);

    // Where a hand is, in the node's coordinates, so that something can be held by it. Only known once it was painted.
    Vec2 hand(Side side) const;

    void read(const Attributes& attributes) override;
    void copied(const Component& original) override;
    void deactivated() override;
    void animate(float seconds) override;
    void draw(Painter& painter, const Affine& place, Color tint) override;

private:
    void tell(const FigureNotice& notice);
    bool known(std::string_view clip) const;
    float scale() const { return height_ / player_->look().height(); }

    std::string figure_;
    float height_ = 400; // canvas units at scale 1
    std::unique_ptr<FigurePlayer> player_;
};

} // namespace stage
