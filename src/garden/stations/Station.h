// Something in the garden to play with. A character who is dropped on its node's rectangle becomes its rider. The
// station tells what happens then as one routine, the same for both characters; when that ends, the rider stands free
// in the garden again wherever the routine has left it. A child may lift the rider off meanwhile: then the routine
// and the rider's tweens end on the spot.
#pragma once

#include "garden/characters/GardenCharacter.h"
#include "stage/scene/Tween.h"

namespace abacoro::garden {

// Template attributes: foot (the height at which it stands on the grass, from its pivot; who stands lower is painted
// before it; its rectangle's lower edge unless told), pulse (how much it grows while it invites a drop). Its child
// "Floor" is as wide as all that happens there: it comes into view, and the other friend leaves it free.
class Station : public Component {
public:
    bool IsactivityFree() const { return !rider_ && takesDrops; }
    void EnterState(GardenCharacter& character);
    void letRiderGo(); // a child has picked the rider up

    void invite(bool on); // pulses under the finger that carries somebody
    bool isInUse() const { return rider_ || invites_; }
    virtual Stretch room() const; // that it needs while it is in use
    float foot() const;           // in the garden's coordinates
    // The lowest order of its parts, as the template gives them, and the highest of them and its rider.
    int order() const { return order_; }
    int frontOrder() const { return frontOrder_; }

    // Off while it gets ready for the next rider: a character let go over it falls past.
    bool takesDrops = true;

    void read(const Attributes& attributes) override;
    void created() override;

protected:
    // ---- what a station says of itself
    virtual Routine act() = 0;
    virtual void onClipEvent(const std::string& /*event*/) {} // of the rider's clips
    // Puts its things back after every visit, also after one that was cut short. The rider is still at hand.
    virtual void tidy(bool /*interrupted*/) {}
    // How the view shows it when somebody is dropped: scrolled in if it sticks out. Rides move the view themselves.
    virtual void comeIntoView();

    // ---- what `act` is written with. Clips are named as Tovik's; Mirel plays her own.
    GardenCharacter& rider() const { return *rider_; }
    Node& body() const { return rider_->node(); }
    bool isTovik() const { return rider_->characterName() == CharacterName::Tovik; }
    // -1 for Tovik, 1 for Mirel: they get off to different sides.
    float side() const { return isTovik() ? -1.f : 1.f; }
    static constexpr float characterActivityOffSet = 100;

    // The rider's feet go to this place, counted from the pivot of `parent`, which it then moves with. From then on
    // `moveTo(body(), …)` counts from there too. It glides there from where it was let go, unless `at once`.
    void seat(Node& parent, Vec2 at, float scale, int order, float glide = 0.15f);
    // It flies off to its side, and lands at this height.
    Tween flyOff(float height, float seconds);
    // `co_await play(…)` waits for the clip's end; without waiting, the act goes on beside it.
    GardenCharacter::Playing play(std::string_view clip, int times = 1) { return rider_->play(clip, times); }
    // Leaps in an arc to `landing`, from a seat or a height, and from the ground with a run-up.
    Routine hopDown(Vec2 landing);
    Routine jumpOff(Vec2 landing);
    // From here to the end of the visit no finger takes the rider.
    void keepOutOfReach() const { body().catchesTouches = false; }
    // Asks the garden's sound bank for the rider.
    void sound(std::string_view name) const { sound(name, name); }
    void sound(std::string_view toviks, std::string_view mirels) const { rider_->sound(isTovik() ? toviks : mirels); }
    // Ends what sounds for the rider: its tune, its engine, its line. Being lifted off does so too.
    void silence() const { AudioControlNewCC::Instance().silence(rider_->characterName()); }
    // The garden's music rests for the station's own, at most until the visit ends.
    void setOwnTune(bool plays) const { AudioControlNewCC::Instance().setOwnTune(rider_->characterName(), plays); }
    // A thing that the rider took comes back in a puff of that name; in a hurry if it was taken from the rider.
    void ReSpawnObjects(Node& thing, const std::string& puff, bool interrupted) const;

private:
    Routine visit();
    void ExitState(bool interrupted);
    void leap(Vec2 landing, float after, float time, float height);

    Ref<GardenCharacter> rider_;
    Child<Node> floor_{this, "Floor"};
    bool invites_ = false;
    std::optional<float> foot_;
    float pulse_ = 0.05f;
    Vec2 restingScale_;
    int order_ = 0, frontOrder_ = 0;
};

} // namespace abacoro::garden
