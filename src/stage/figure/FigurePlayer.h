// Plays the clips of one figure. It knows nothing of the scene: somebody lets its time pass and paints it.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "stage/figure/FigureData.h"

namespace stage {

// What a player tells about its clips.
struct FigureNotice {
    enum class Kind { Started, Completed, Interrupted, Event };
    Kind kind;
    std::string clip;  // as the clip file writes it
    std::string event; // for Kind::Event
};

// One clip runs at a time, and others can wait for its end. Breathing, blinking and the moving mouth are added to every
// clip.
class FigurePlayer {
public:
    explicit FigurePlayer(std::shared_ptr<const FigureData> data);

    // Puts a clip on. Over a running or a finished, held one this first gives the notice that the old one is
    // interrupted; whatever is played from inside that notice, the clip asked for here wins. An unknown clip changes
    // nothing and gives false.
    bool play(std::string_view clip, bool loop = false);
    // Plays a clip after the end of what runs, at once if nothing does. Nothing is interrupted.
    bool queue(std::string_view clip, bool loop = false);
    // Takes everything off without any notice. The figure keeps its pose until the next clip.
    void clear();

    bool has(std::string_view clip) const { return data_->clip(clip); }
    float length(std::string_view clip) const; // seconds; 0 if there is no such clip
    // The clip that runs or is held at its end; empty after clear.
    std::string_view current() const { return clip_ ? std::string_view(clip_->name) : std::string_view(); }
    bool running() const { return clip_ && !finished_; }

    // Every notice: when a clip starts, at each end of a pass (looped clips too), when it is interrupted, and at the
    // events inside it. The next clip may be set from inside.
    std::function<void(const FigureNotice&)> notice;

    // Only moves the clock and gives notices; poses are worked out when the figure is painted.
    void advance(float seconds);
    void draw(Painter& painter, const Affine& place, Color tint = {});
    // Out of sight: lets the pictures go, and shows its next clip without easing into it.
    void hide();
    // Goes on with newer data of the same figure, which has the clips of packs that were opened meanwhile.
    void renew(std::shared_ptr<const FigureData> data);
    // Goes on where another player of the same figure is, without notices.
    void resume(const FigurePlayer& other);
    const FigureLook& look() const { return data_->look(); }

    // Where a point of the body or the tip of a prop is now, painted or not: from its feet, in the units of poses.
    std::optional<Vec2> point(std::string_view name) const;

    // The pose to paint now: the clips, with blinks, the voice and all that comes a little late.
    FigurePose shown(FigureHands& things);

    // A looped clip that lies under all that are not like it already. An unknown one leaves none.
    void setBase(std::string_view clip) { base_ = data_->clip(clip); }
    // Puts one prop at a place of the caller's, in whatever clip has it, or gives it back. False for an unknown one.
    bool place(std::string_view prop, std::optional<Vec2> at);
    // The figure was moved so far to its left in this time; one that hangs swings with it.
    void carry(float way, float seconds);
    // For still pictures: also paints what the game would put around the figure, and leaves out the chance blinks.
    void film() { isFilmed_ = true; }

    // How loud the figure's voice is at this moment, 0 to 1. Call it every frame while a line of it sounds.
    void speak(float loudness);

private:
    struct Next {
        const FigureClip* clip;
        bool loop;
    };
    // Something that follows a number with a little swing.
    struct Follower {
        float value = 0, speed = 0;
        void follow(float target, float seconds, float stiffness, float damping);
    };

    void start(const FigureClip* next, bool looped);
    void tell(FigureNotice::Kind kind, const FigureClip* of, std::string_view event = {});
    FigurePose posed(FigureHands& things) const;
    void live(FigurePose& pose) const;
    void swing(FigurePose& pose) const;
    void loosen(FigurePose& pose, const FigureHands& things) const;
    void blink(FigurePose& pose);
    void follow(FigurePose& pose, float seconds);
    void steadyHands(FigurePose& pose, float seconds);
    void joinCut(FigurePose& pose, FigureHands& things) const;
    void moveMouth(FigurePose& pose, float seconds);
    void fetchPictures(Painter& painter);
    float random();

    std::shared_ptr<const FigureData> data_;
    std::vector<std::shared_ptr<const FigureData>> former_; // a notice that is running may still read it
    const FigureClip* clip_ = nullptr;
    const FigureClip* base_ = nullptr;
    const FigureClip* posing_ = nullptr; // stays when the clip is taken off
    bool loops_ = false, finished_ = false, interrupting_ = false;
    float time_ = 0;
    unsigned change_ = 0; // grows with every clip put on or taken off, so that a running notice sees it
    std::deque<Next> waiting_;

    double clock_ = 0, cutAt_ = -1;
    bool isInSight_ = false;
    FigurePose beyond_; // what the pose before the last cut had beyond the new clip's
    FigureHands thingsBefore_;
    Follower swinging_;
    int placed_ = -1;
    Vec2 placedAt_;
    bool isFilmed_ = false;

    // Painting
    std::vector<TextureRef> textures_;
    const FigureClip* fetchedFor_ = nullptr; // the clip whose props' pictures have been asked for
    double drawnAt_ = -1, blinkAt_ = 1.5, spokeAt_ = -10;
    Follower tilting_, turning_, sideways_, lifting_;
    std::array<float, 2> handHeadings_{};
    float loudness_ = 0, mouth_ = 0, stress_ = 0, vowel_ = 0;
    float hold_ = 0; // how far the voice shapes the mouth, and not the clip
    unsigned seed_;
};

} // namespace stage
