// The garden's screen: a long lawn that scrolls sideways behind a window. It furnishes the lawn with whatever has
// registered for it, and leads back to the house.
#pragma once

#include <functional>
#include <string>

#include "base/Registry.h"
#include "base/Singleton.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"

namespace abacoro::garden {

// Something that stands in the garden. Its template becomes a child of the content and says itself where:
//     const Registered<GardenPiece> piece{{.place = 560, .path = "Templates/Garden/Bench"}};
struct GardenPiece {
    int place = 0; // its left end; pieces are made from left to right
    std::string path;
};

// The lines on which feet stand, from the back to the front, as heights above the middle of the screen.
struct Band {
    static constexpr float Layer4 = -60, Layer2 = -150, Layer1 = -230, BGLayer = -300;
};

// Gives a node its own place in the garden's order of painting, whatever it hangs in.
void setOrder(Node& node, int order);

class BackGroundMoving : public Singleton<BackGroundMoving> {
public:
    static constexpr const char* ScreenName = "NewActivityCC";

    Node& viewport() const { return view_->node(); }
    Node& content() const { return *content_; }
    const std::vector<Ref<Node>>& pieces() const { return pieces_; } // the stations and the board

    // How far the window is from the garden's left end. Moving the content directly does the same.
    float scrolled() const { return -content_->anchored().x; }
    float scrollable() const;
    void scrollTo(float offset);                // at once, and never beyond an end
    Tween glideTo(float offset, float seconds); // in the place of a glide that still runs
    // To a goal that is asked for anew in every frame.
    Tween glideTo(std::function<float()> goal, float seconds);

    // The child's own scrolling, by finger or wheel. It also rests while the view glides.
    static void EnableDisbaleScrollHandle(bool IsEnable);
    // Brings the floor of a station that is in use into view, and if there is room, that of the other one in use.
    void SnapObjectToScreenEdge(const Node& floor, const Node* other = nullptr);

protected:
    void created() override;
    void activated() override;
    void started() override;
    void frame() override;

private:
    void OnBackButtonPressed();
    void follow(float offset);

    Child<ScrollView> view_{this, "Viewport"};
    Child<Node> content_{this, "Viewport/Content"};
    Child<Button> back_{this, "Viewport/SafeArea/BackButton"};
    std::vector<Ref<Node>> pieces_;
    Tween glide_;
    bool childMayScroll_ = true;
};

} // namespace abacoro::garden
