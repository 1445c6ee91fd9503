#include "stage/figure/FigurePlayer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "stage/figure/FigureCurves.h"

namespace stage {

namespace {
constexpr float CutTime = 0.24f; // in which what a new clip does otherwise than the one before takes hold
constexpr float BlinkTime = 0.14f;
constexpr double VoicePause = 0.3;                      // a voice is still speaking when it is silent for so long
constexpr float SwingPerSpeed = 0.022f, MostSwing = 34; // degrees
constexpr float FastestHand = 1100;                     // degrees a second
unsigned figuresMade = 0;                               // so that two figures don't blink together

float wave(double cycle) { return float(std::sin(cycle * 6.283185307)); }

// The hand that holds a thing goes where the thing's tip comes to that place, as far as the arm reaches.
void leadHand(const FigureLook& look, const FigureProp& thing, Vec2 tipAt, FigurePose& pose,
              const FigureHands& things) {
    const Side side = thing.place == FigureProp::Place::LeftHand ? Side::Left : Side::Right;
    const Vec2 tip = *look.point(look.sheet().parts[std::size_t(thing.part)].name, pose, things);
    const Vec2 hand = tipAt - tip + *look.point(side == Side::Left ? "leftHand" : "rightHand", pose, things);
    pose.arm(side).toGround = {outward(side) * hand.x, hand.y, 1};
}
} // namespace

FigurePlayer::FigurePlayer(std::shared_ptr<const FigureData> shared)
    : data_(std::move(shared)), clock_(++figuresMade * 1.7), blinkAt_(clock_ + 1.5), seed_(figuresMade * 7919) {}

float FigurePlayer::length(std::string_view name) const {
    const FigureClip* found = data_->clip(name);
    return found ? found->length : 0;
}

void FigurePlayer::tell(FigureNotice::Kind kind, const FigureClip* of, std::string_view event) {
    // The handler may replace or remove itself while it runs.
    if (const auto handler = notice) handler({kind, of->name, std::string(event)});
}

bool FigurePlayer::play(std::string_view name, bool loop) {
    const FigureClip* next = data_->clip(name);
    if (!next) return false;
    if (interrupting_) return true;
    if (clip_) {
        interrupting_ = true;
        tell(FigureNotice::Kind::Interrupted, clip_);
        interrupting_ = false;
    }
    waiting_.clear();
    start(next, loop);
    return true;
}

bool FigurePlayer::queue(std::string_view name, bool loop) {
    const FigureClip* next = data_->clip(name);
    if (!next) return false;
    if (interrupting_) return true;
    if (running())
        waiting_.push_back({next, loop});
    else
        start(next, loop);
    return true;
}

void FigurePlayer::clear() {
    if (interrupting_) return;
    ++change_;
    clip_ = nullptr;
    waiting_.clear();
}

void FigurePlayer::resume(const FigurePlayer& other) {
    renew(other.data_);
    clip_ = other.clip_;
    posing_ = other.posing_;
    base_ = other.base_;
    loops_ = other.loops_;
    finished_ = other.finished_;
    time_ = other.time_;
    waiting_ = other.waiting_;
}

void FigurePlayer::renew(std::shared_ptr<const FigureData> data) {
    if (!data || data == data_) return;
    const auto same = [&](const FigureClip* old) { return old ? data->clip(old->name) : nullptr; };
    clip_ = same(clip_);
    posing_ = same(posing_);
    base_ = same(base_);
    for (Next& next : waiting_) next.clip = same(next.clip);
    std::erase_if(waiting_, [](const Next& next) { return !next.clip; });
    thingsBefore_ = {};
    if (placed_ >= 0) placed_ = data->look().part(look().sheet().parts[std::size_t(placed_)].name);
    textures_.resize(1); // the props are counted anew
    fetchedFor_ = nullptr;
    former_.push_back(std::exchange(data_, std::move(data)));
}

void FigurePlayer::hide() {
    textures_.clear();
    fetchedFor_ = nullptr;
    isInSight_ = false;
}

void FigurePlayer::start(const FigureClip* next, bool looped) {
    FigureHands things;
    FigurePose before = posed(things);
    thingsBefore_ = things;
    ++change_;
    clip_ = posing_ = next;
    loops_ = looped;
    finished_ = false;
    time_ = 0;
    cutAt_ = -1;
    if (isInSight_) {
        const FigurePose after = posed(things = {});
        before.turn -= 360 * std::round((before.turn - after.turn) / 360); // the short way round
        beyond_ = added(before, after, -1);
        cutAt_ = clock_;
    }
    tell(FigureNotice::Kind::Started, clip_);
}

void FigurePlayer::advance(float seconds) {
    clock_ += seconds;
    isInSight_ = true;
    while (running()) {
        const unsigned now = change_;
        const float from = time_, end = std::min(clip_->length, time_ + seconds);
        seconds = time_ + seconds - end;
        time_ = end;
        for (const FigureEvent& event : clip_->events) {
            const bool due = event.time >= from && (event.time < end || end == clip_->length);
            if (due) tell(FigureNotice::Kind::Event, clip_, event.name);
            if (change_ != now) break;
        }
        if (change_ != now) continue;
        if (time_ < clip_->length) return;

        finished_ = !loops_;
        tell(FigureNotice::Kind::Completed, clip_);
        if (change_ != now) continue;
        if (!waiting_.empty()) {
            const Next next = waiting_.front();
            waiting_.pop_front();
            start(next.clip, next.loop);
        } else if (loops_) {
            time_ = 0;
        }
    }
}

void FigurePlayer::speak(float loud) {
    loudness_ = std::clamp(loud, 0.f, 1.f);
    spokeAt_ = clock_;
}

float FigurePlayer::random() {
    seed_ = seed_ * 1664525u + 1013904223u;
    return float(seed_ >> 8) / float(1 << 24);
}

void FigurePlayer::Follower::follow(float target, float seconds, float stiffness, float damping) {
    for (float left = std::min(seconds, 0.25f); left > 0; left -= 1.f / 120) {
        const float step = std::min(left, 1.f / 120);
        speed += ((target - value) * stiffness - speed * damping) * step;
        value += speed * step;
    }
}

// What never stops, whatever the clip does: breath, weight going from one foot to the other, the tail.
void FigurePlayer::live(FigurePose& pose) const {
    const double time = clock_ * look().tempo();
    pose.breath = 2.2f * wave(time / 2.9);
    const float weight = wave(time / 6.1) + 0.5f * wave(time / 3.7);
    pose.hipX = 10 * weight;
    pose.lean = 2.6f * weight;
    pose.tilt = -3.4f * weight + 2 * wave(time / 4.3);
    pose.headY = 3.4f * wave(time / 2.9 - 0.08);
    pose.hipY = -2 - 2 * wave(time / 2.9);
    const float glance = std::pow(wave(time / 7.9), 3.f); // looks around now and then
    pose.lookX = 0.36f * glance;
    pose.gazeX = 0.3f * glance;
    pose.lookY = 0.08f * wave(time / 5.3);
    pose.tail = 14 * wave(time / 2.3) + 8 * wave(time / 0.9) * std::max(0.f, wave(time / 9.1));
    // Now and then an ear twitches.
    const double twitch = std::fmod(time, 5.7);
    if (twitch < 0.3) pose.ears = 7 * wave(twitch / 0.15) * float(1 - twitch / 0.3);
}

// No pose of the arms is held quite still, but for hands that hold on to something.
void FigurePlayer::loosen(FigurePose& pose, const FigureHands& things) const {
    const double time = clock_ * look().tempo();
    for (const Side side : BothSides) {
        if (things.grips[std::size_t(side)] || things.shapes[std::size_t(side)] == HandShape::Grip) continue;
        pose.arm(side).raise += 2.6f * wave(time / 2.9 - 0.12) - outward(side) * 2 * wave(time / 6.1);
        pose.arm(side).wrist += 4 * wave(time / 3.3 + 0.2 * outward(side));
    }
}

void FigurePlayer::blink(FigurePose& pose) {
    if (clock_ > blinkAt_ + BlinkTime) blinkAt_ = clock_ + (random() < 0.2f ? 0.12f : 1.6f + 3.6f * random());
    const double since = clock_ - blinkAt_;
    if (since < 0 || since > BlinkTime) return;
    const float shut = std::min(1.f, 4 * std::sin(float(since) / BlinkTime * 3.14159265f));
    for (const Side side : BothSides) pose.eye(side).lid = std::max(pose.eye(side).lid, shut);
}

// Ears, hair and tail come a little later than the rest, and swing out.
void FigurePlayer::follow(FigurePose& pose, float seconds) {
    const float height = pose.y + pose.hipY + pose.headY, side = pose.x + pose.hipX + pose.headX + pose.lookX * 20;
    if (drawnAt_ < 0 || seconds > 0.5f) {
        tilting_ = {pose.tilt + pose.lean, 0};
        sideways_ = {side, 0};
        lifting_ = {height, 0};
        turning_ = {pose.hipX + pose.facing * 20, 0};
    }
    tilting_.follow(pose.tilt + pose.lean, seconds, 260, 13);
    sideways_.follow(side, seconds, 300, 14);
    lifting_.follow(height, seconds, 380, 15);
    turning_.follow(pose.hipX + pose.facing * 20, seconds, 120, 9);
    const float late = (tilting_.value - pose.tilt - pose.lean) * 0.8f + (sideways_.value - side) * 0.35f;
    const float above = std::clamp(height - lifting_.value, -70.f, 70.f);
    pose.ears += std::clamp(late, -28.f, 28.f);
    pose.earDroop += above * 0.32f;
    pose.hair += std::clamp(late, -28.f, 28.f);
    pose.tail += std::clamp((turning_.value - pose.hipX - pose.facing * 20) * 1.1f, -30.f, 30.f);
    pose.tailCurl -= above * 0.9f;
}

// Between two poses whose hands point opposite ways, a hand would flip within one frame.
void FigurePlayer::steadyHands(FigurePose& pose, float seconds) {
    const FigureStance stance(pose, look().build());
    const float most = drawnAt_ < 0 ? 180 : FastestHand * seconds;
    for (std::size_t i = 0; i < handHeadings_.size(); ++i) {
        const float wanted = stance.arms[i].handHeading(), behind = std::remainder(handHeadings_[i] - wanted, 360.f);
        pose.arms[i].lag = behind - std::clamp(behind, -most, most);
        handHeadings_[i] = wanted + pose.arms[i].lag;
    }
}

void FigurePlayer::moveMouth(FigurePose& pose, float seconds) {
    const bool speaking = clock_ - spokeAt_ < VoicePause;
    const float target = speaking ? loudness_ : 0;
    mouth_ += (target - mouth_) * std::min(1.f, seconds * (target > mouth_ ? 34 : 20));
    stress_ += (mouth_ - stress_) * std::min(1.f, seconds * 9);
    // The mouth of the clip comes back little by little.
    const float spoken = speaking ? 1 : std::min(1.f, mouth_ * 4);
    hold_ = std::max(spoken, hold_ + (spoken - hold_) * std::min(1.f, seconds * 12));
    if (!speaking && hold_ < 0.02f && stress_ < 0.02f) return;
    // Vowels change now and then: round and wide ones.
    vowel_ += (wave(clock_ * 1.9) * wave(clock_ * 1.13 + 0.3) - vowel_) * std::min(1.f, seconds * 14);
    pose.mouthOpen = mix(pose.mouthOpen, 0.06f + 0.85f * mouth_, hold_);
    const float sounding = std::min(hold_, 4 * mouth_); // between two words the lips stay as the clip has them
    pose.mouthRound = mix(pose.mouthRound, std::max(0.f, vowel_) * 0.9f, sounding);
    pose.mouthWide = mix(pose.mouthWide, 1 - 0.1f * vowel_, sounding);
    pose.teeth = mix(pose.teeth, 0, hold_);
    pose.smile = mix(pose.smile, std::max(pose.smile, -0.3f), hold_);
    // What is stressed lifts the head, the brows and a little the shoulders.
    pose.headY += 13 * stress_;
    pose.tilt += 7 * vowel_ * std::min(1.f, stress_ * 3);
    for (const Side side : BothSides) {
        pose.eye(side).brow += 0.7f * stress_;
        pose.arm(side).shrug += 8 * stress_;
    }
}

// Where the clips fit together nothing is held up; where they don't, the difference fades away.
void FigurePlayer::joinCut(FigurePose& pose, FigureHands& things) const {
    const float taken = smooth(float(clock_ - cutAt_) / CutTime);
    pose = added(pose, beyond_, 1 - taken);
    // Things that one of the clips doesn't have shrink or grow.
    const auto has = [](const FigureHands& hands, const FigureProp& thing) {
        return std::ranges::any_of(hands.held(),
                                   [&](const FigureProp& p) { return p.part == thing.part && p.place == thing.place; });
    };
    for (FigureProp& thing : things.held())
        if (!has(thingsBefore_, thing)) thing.size *= taken;
    for (FigureProp thing : thingsBefore_.held()) {
        thing.size *= 1 - taken;
        if (!has(things, thing)) things.add(thing);
    }
}

// All that depends on the clocks alone, and so is known without painting.
FigurePose FigurePlayer::posed(FigureHands& things) const {
    FigurePose pose;
    things.showsScenery = isFilmed_;
    live(pose);
    if (base_ && !(posing_ && posing_->origin == base_->origin))
        base_->apply(float(std::fmod(clock_, base_->length)), pose, things);
    for (FigureProp& thing : things.held()) thing.line = -1; // no keys of the clip are meant for them
    pose.hasSpoken = spokeAt_ >= clock_ - time_;
    if (posing_) posing_->apply(time_, pose, things);
    loosen(pose, things);
    swing(pose);
    if (cutAt_ >= 0 && clock_ - cutAt_ < CutTime) joinCut(pose, things);
    for (FigureProp& thing : things.held()) {
        if (thing.part != placed_) continue;
        if (thing.place == FigureProp::Place::LeftHand || thing.place == FigureProp::Place::RightHand)
            leadHand(look(), thing, placedAt_, pose, things);
        else
            thing.isPlaced = true, thing.x = placedAt_.x, thing.y = placedAt_.y;
    }
    return pose;
}

void FigurePlayer::carry(float way, float seconds) {
    if (seconds > 0)
        swinging_.follow(std::clamp(way / seconds * -SwingPerSpeed, -MostSwing, MostSwing), seconds, 60, 4.5f);
}

// A hanging figure trails behind what carries it, its limbs most.
void FigurePlayer::swing(FigurePose& pose) const {
    const float angle = swinging_.value * pose.hanging;
    pose.turn += angle;
    pose.tilt -= angle * 0.3f;
    for (const Side side : BothSides) {
        pose.foot(side).x += angle * 0.9f;
        pose.arm(side).raise += outward(side) * angle * 0.6f;
    }
}

bool FigurePlayer::place(std::string_view prop, std::optional<Vec2> at) {
    const int part = look().part(prop);
    placed_ = at ? part : -1;
    placedAt_ = at.value_or(Vec2());
    return part >= 0;
}

std::optional<Vec2> FigurePlayer::point(std::string_view name) const {
    FigureHands things;
    const FigurePose pose = posed(things);
    return look().point(name, pose, things);
}

// Pictures take a moment to load: they are asked for before the first prop of a clip pops up.
void FigurePlayer::fetchPictures(Painter& painter) {
    const FigureSheet& sheet = look().sheet();
    textures_.resize(sheet.pictures.size());
    if (!posing_ || std::exchange(fetchedFor_, posing_) == posing_) return;
    for (const FigureBeat& beat : posing_->beats) {
        if (beat.prop.part < 0 || beat.isScenery) continue;
        const auto picture = std::size_t(sheet.parts[std::size_t(beat.prop.part)].picture);
        if (!textures_[picture]) textures_[picture] = painter.picture(sheet.pictures[picture]);
    }
}

FigurePose FigurePlayer::shown(FigureHands& things) {
    const float passed = drawnAt_ < 0 ? 0 : float(clock_ - drawnAt_);
    FigurePose pose = posed(things);
    if (!isFilmed_) blink(pose);
    moveMouth(pose, passed);
    follow(pose, passed);
    steadyHands(pose, passed);
    drawnAt_ = clock_;
    return pose;
}

void FigurePlayer::draw(Painter& painter, const Affine& place, Color tint) {
    FigureHands things;
    const FigurePose pose = shown(things);
    fetchPictures(painter);
    look().draw(painter, textures_, pose, things, place, tint);
}

} // namespace stage
