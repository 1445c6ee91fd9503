/*
 * Turns the point where a prop is let go, and the station below it, into a first stop, a resting
 * height and a drawing order. landingOf finds the band with bandBelow and settles the strip beside
 * the house before Layer4 and Layer2 apply their own rules; what no rule takes goes in front.
 * Nothing is remembered between calls.
 */
#include "garden/grounds/Landing.h"

#include "garden/BackGroundMoving.h"

namespace abacoro::garden {
namespace {

constexpr float BesideHouse = 330, Forward = 70;
constexpr float Close = 2 * WorldUnit;
constexpr int Back = 6, Middle = 16, BeforeTub = 17, Near = 18, Front = 24;

Landing onLayer4(const std::optional<Obstacle>& below) {
    if (below && below->name != "Bench" && below->distance.y < Close)
        return {Band::Layer4, Band::Layer2 - Forward, Middle};
    if (below && below->name == "Tube") return {Band::Layer4, Band::Layer4, Back};
    return {Band::Layer4, Band::Layer4 - Forward, Back};
}

Landing onLayer2(const std::optional<Obstacle>& below) {
    if (below && below->name == "Tube")
        return {Band::Layer2, Band::Layer2 - (below->distance.x < -1.1f * WorldUnit ? 60 : 40), BeforeTub};
    const bool besideStand = below && below->name == "BallonStand" && below->distance.x > WorldUnit;
    const bool makesWay = below && below->distance.y < Close && !besideStand;
    return {Band::Layer2, Band::Layer2 - (makesWay ? Forward : 0), Middle};
}

} // namespace

float bandBelow(float y) {
    // The first band under y wins, so they must run from the highest down. A y exactly on a band
    // gives the next lower one.
    for (const float band : {Band::Layer4, Band::Layer2, Band::Layer1})
        if (y > band) return band;
    return Band::BGLayer;
}

Landing landingInFront() { return {Band::BGLayer, Band::BGLayer, Front}; }

Landing landingOf(Vec2 at, const std::optional<Obstacle>& below) {
    const float band = bandBelow(at.y);
    if (band >= Band::Layer2 && at.x < BesideHouse) return {band, band, Back};
    if (band == Band::Layer4) return onLayer4(below);
    if (band == Band::Layer2) return onLayer2(below);
    if (band == Band::Layer1 && !below) return {band, band, Near};
    return landingInFront();
}

} // namespace abacoro::garden
