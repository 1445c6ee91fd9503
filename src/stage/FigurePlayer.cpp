/*
 * Plays the clips of one figure and paints it in two halves: advance moves the time of the clip
 * and sends notices, and draw turns that time into a pose. A clip that set, queue or advance
 * begins goes through start, which raises change so that an advance still in its loop notices.
 * Each draw puts the clip on idle movement, fades out the difference left by a cut, then adds
 * blinking, speech and trailing ears and tail. Both halves share clock, which advance moves on, so
 * repeated draws without advance show no progress.
 */
#include "stage/FigurePlayer.h"

#include <algorithm>
#include <cmath>

namespace stage {

namespace {
constexpr float CutTime = 0.24f; // in which what a new clip does otherwise than the one before takes hold
constexpr float BlinkTime = 0.14f;
constexpr double VoicePause = 0.3; // a voice is still speaking when it is silent for so long
unsigned figuresMade = 0;          // so that two figures don't blink together

float wave(double cycle) { return float(std::sin(cycle * 6.283185307)); }
} // namespace

FigurePlayer::FigurePlayer(std::shared_ptr<const FigureData> shared)
    : data(std::move(shared)), clock(++figuresMade * 1.7), blinkAt(clock + 1.5), seed(figuresMade * 7919) {}

float FigurePlayer::length(std::string_view name) const {
    const FigureClip* found = data->clip(name);
    return found ? found->length : 0;
}

std::vector<std::string_view> FigurePlayer::names() const {
    std::vector<std::string_view> result;
    for (const FigureClip& c : data->clips()) result.push_back(c.name);
    return result;
}

void FigurePlayer::tell(FigureNotice::Kind kind, const FigureClip* of, std::string_view event) {
    // The handler may replace or remove itself while it runs.
    if (const auto handler = notice) handler({kind, of->name, std::string(event)});
}

// False means that no clip has this name, and then the current one plays on. A call from inside
// the Interrupted handler returns true but changes nothing, since the outer call is about to start
// its own clip.
bool FigurePlayer::set(std::string_view name, bool loop) {
    const FigureClip* next = data->clip(name);
    if (!next) return false;
    if (interrupting) return true;
    if (clip) {
        interrupting = true;
        tell(FigureNotice::Kind::Interrupted, clip);
        interrupting = false;
    }
    // Emptied before start, so that what a Started handler queues is kept.
    waiting.clear();
    start(next, loop);
    return true;
}

bool FigurePlayer::queue(std::string_view name, bool loop) {
    const FigureClip* next = data->clip(name);
    if (!next) return false;
    if (interrupting) return true;
    if (running())
        waiting.push_back({next, loop});
    else
        start(next, loop);
    return true;
}

void FigurePlayer::clear() {
    if (interrupting) return;
    ++change;
    // posing and time stay as they are, so draw goes on painting the frame at which the clip
    // stopped.
    clip = nullptr;
    waiting.clear();
}

void FigurePlayer::resume(const FigurePlayer& other) {
    // The clip pointers belong to the data, so they mean something only to a player that shares
    // it.
    if (data != other.data) return;
    clip = other.clip;
    posing = other.posing;
    loops = other.loops;
    finished = other.finished;
    time = other.time;
    waiting = other.waiting;
}

void FigurePlayer::start(const FigureClip* next, bool looped) {
    ++change;
    clip = posing = next;
    loops = looped;
    finished = false;
    time = 0;
    // Nobody sees a cut of a figure that is not being painted.
    cutAt = drawnAt >= 0 && clock - drawnAt < 0.1 ? clock : -1;
    // shown is the pose without blink, speech and swing, which draw adds afresh; a cut during a
    // fade goes on from the half-faded pose.
    before = shown;
    thingsBefore = shownHands;
    isCut = true;
    tell(FigureNotice::Kind::Started, clip);
}

void FigurePlayer::advance(float seconds) {
    clock += seconds;
    while (running()) {
        // A handler may start or clear clips; when change differs afterwards, the rest of this
        // round is about a clip that is no longer current.
        const unsigned now = change;
        const float from = time, end = std::min(clip->length, time + seconds);
        // What is left goes to the next round or clip: at 0.9 of a clip of length 1, a step of 0.3
        // ends at 1 and leaves 0.2.
        seconds = time + seconds - end;
        time = end;
        for (const FigureEvent& event : clip->events) {
            // An event on the border of two steps belongs to the later one, so it is told once;
            // the last step also takes those at the very end.
            const bool due = event.time >= from && (event.time < end || end == clip->length);
            if (due) tell(FigureNotice::Kind::Event, clip, event.name);
            if (change != now) break;
        }
        if (change != now) continue;
        if (time < clip->length) return;

        finished = !loops;
        tell(FigureNotice::Kind::Completed, clip);
        if (change != now) continue;
        // Looked at before loops, so a looping clip gives way to a waiting one at the end of its
        // round.
        if (!waiting.empty()) {
            const Next next = waiting.front();
            waiting.pop_front();
            start(next.clip, next.loop);
        } else if (loops) {
            time = 0;
        }
    }
}

void FigurePlayer::speak(float loud) {
    loudness = std::clamp(loud, 0.f, 1.f);
    spokeAt = clock;
}

float FigurePlayer::random() {
    seed = seed * 1664525u + 1013904223u;
    return float(seed >> 8) / float(1 << 24);
}

void FigurePlayer::Follower::follow(float target, float seconds, float stiffness, float damping) {
    // Small steps keep a stiff spring from overshooting more and more; a frame of 0.25 s takes
    // about 30 of them, and longer ones are cut to that.
    for (float left = std::min(seconds, 0.25f); left > 0; left -= 1.f / 120) {
        const float step = std::min(left, 1.f / 120);
        speed += ((target - value) * stiffness - speed * damping) * step;
        value += speed * step;
    }
}

// What never stops, whatever the clip does: breath, weight going from one foot to the other, the tail.
void FigurePlayer::live(FigurePose& pose) const {
    pose.breath = 2.2f * wave(clock / 2.9);
    const float weight = wave(clock / 6.1) + 0.5f * wave(clock / 3.7);
    pose.hipX = 10 * weight;
    pose.lean = 2.6f * weight;
    pose.tilt = -3.4f * weight + 2 * wave(clock / 4.3);
    pose.headY = 3.4f * wave(clock / 2.9 - 0.08);
    pose.hipY = -2 - 2 * wave(clock / 2.9);
    // The cube keeps the glance near zero for most of the cycle: half a wave gives only an eighth.
    const float glance = std::pow(wave(clock / 7.9), 3.f); // looks around now and then
    pose.lookX = 0.36f * glance;
    pose.gazeX = 0.3f * glance;
    pose.lookY = 0.08f * wave(clock / 5.3);
    pose.tail = 14 * wave(clock / 2.3) + 8 * wave(clock / 0.9) * std::max(0.f, wave(clock / 9.1));
    // Now and then an ear twitches.
    const double twitch = std::fmod(clock, 5.7);
    if (twitch < 0.3) pose.ears = 7 * wave(twitch / 0.15) * float(1 - twitch / 0.3);
    for (const Side side : BothSides) {
        pose.arm(side).raise += 2.6f * wave(clock / 2.9 - 0.12) - outward(side) * 2 * weight;
        pose.arm(side).wrist = 5 * wave(clock / 3.3 + 0.2 * outward(side));
    }
}

void FigurePlayer::blink(FigurePose& pose) {
    // One blink in five is followed by another after 0.12 s, the others by a pause of 1.6 to 5.2
    // s.
    if (clock > blinkAt + BlinkTime) blinkAt = clock + (random() < 0.2f ? 0.12f : 1.6f + 3.6f * random());
    const double since = clock - blinkAt;
    if (since < 0 || since > BlinkTime) return;
    // The sine is cut off at 1, so the lids are fully shut from about 8% to 92% of the blink.
    const float shut = std::min(1.f, 4 * std::sin(float(since) / BlinkTime * 3.14159265f));
    for (const Side side : BothSides) pose.eye(side).lid = std::max(pose.eye(side).lid, shut);
}

// Ears, hair and tail come a little later than the rest, and swing out.
void FigurePlayer::follow(FigurePose& pose, float seconds) {
    const float height = pose.y + pose.hipY + pose.headY, side = pose.x + pose.hipX + pose.headX + pose.lookX * 20;
    // After a first draw or a long gap the springs start at rest on their targets, or everything
    // would whip round at once.
    if (drawnAt < 0 || seconds > 0.5f) {
        tilting = {pose.tilt + pose.lean, 0};
        sideways = {side, 0};
        lifting = {height, 0};
        turning = {pose.hipX + pose.facing * 20, 0};
    }
    tilting.follow(pose.tilt + pose.lean, seconds, 260, 13);
    sideways.follow(side, seconds, 300, 14);
    lifting.follow(height, seconds, 380, 15);
    turning.follow(pose.hipX + pose.facing * 20, seconds, 120, 9);
    // A head that suddenly tilts by 10 leaves the spring behind, so ears and hair begin about 8
    // the other way.
    const float late = (tilting.value - pose.tilt - pose.lean) * 0.8f + (sideways.value - side) * 0.35f;
    const float above = std::clamp(height - lifting.value, -70.f, 70.f);
    pose.ears += std::clamp(late, -28.f, 28.f);
    pose.earDroop += above * 0.32f;
    pose.hair += std::clamp(late, -28.f, 28.f);
    pose.tail += std::clamp((turning.value - pose.hipX - pose.facing * 20) * 1.1f, -30.f, 30.f);
    pose.tailCurl -= above * 0.9f;
}

void FigurePlayer::moveMouth(FigurePose& pose, float seconds) {
    const bool speaking = clock - spokeAt < VoicePause;
    const float target = speaking ? loudness : 0;
    // The mouth opens faster than it closes; the limit of 1 keeps a long frame from going past the
    // target.
    mouth += (target - mouth) * std::min(1.f, seconds * (target > mouth ? 34 : 20));
    if (!speaking && mouth < 0.02f) return;
    // Vowels change now and then: round and wide ones.
    vowel += (wave(clock * 1.9) * wave(clock * 1.13 + 0.3) - vowel) * std::min(1.f, seconds * 14);
    // Speech takes the mouth over from the clip entirely, and gives it back once mouth falls below
    // 0.25.
    const float hold = speaking ? 1 : std::min(1.f, mouth * 4);
    pose.mouthOpen = mix(pose.mouthOpen, 0.06f + 0.85f * mouth, hold);
    pose.mouthRound = mix(pose.mouthRound, std::max(0.f, vowel) * 0.9f, hold);
    pose.mouthWide = mix(pose.mouthWide, 1 - 0.1f * vowel, hold);
    pose.teeth = mix(pose.teeth, 0, hold);
    pose.smile = mix(pose.smile, std::max(pose.smile, -0.3f), hold);
    pose.headY += 3 * mouth;
}

// Where the clips fit together nothing is held up; where they don't, the difference fades away.
void FigurePlayer::joinCut(FigurePose& pose) {
    if (isCut) {
        // From 350 to 10 degrees, before becomes -10, so the figure turns by 20 and not by 340.
        before.turn -= 360 * std::round((before.turn - pose.turn) / 360); // the short way round
        // From here on before holds the difference to the new clip's first drawn pose, which start
        // could not know yet.
        before = added(before, pose, -1);
        isCut = false;
    }
    const float share = float(clock - cutAt) / CutTime;
    if (share >= 1) {
        cutAt = -1;
        return;
    }
    // Slow at both ends: after a quarter of the time about 16% is taken.
    const float taken = share * share * (3 - 2 * share);
    pose = added(pose, before, 1 - taken);
    // Things that one of the clips doesn't have shrink or grow.
    const auto has = [](const FigureHands& hands, const FigureProp& thing) {
        return std::any_of(hands.props.begin(), hands.props.begin() + hands.propCount,
                           [&](const FigureProp& p) { return p.part == thing.part && p.place == thing.place; });
    };
    for (int i = 0; i < shownHands.propCount; ++i) {
        FigureProp& thing = shownHands.props[std::size_t(i)];
        if (!has(thingsBefore, thing)) thing.size *= taken;
    }
    for (int i = 0; i < thingsBefore.propCount; ++i) {
        FigureProp thing = thingsBefore.props[std::size_t(i)];
        if (has(shownHands, thing)) continue;
        thing.size *= 1 - taken;
        shownHands.add(thing);
    }
}

void FigurePlayer::draw(Painter& painter, const Affine& place, Color tint) {
    const float passed = drawnAt < 0 ? 0 : float(clock - drawnAt);
    FigurePose pose;
    live(pose);
    shownHands = {};
    if (posing) posing->apply(time, pose, shownHands);
    if (cutAt >= 0) joinCut(pose);
    // Kept before blink, moveMouth and follow, so that a later cut doesn't add their share twice.
    shown = pose;
    blink(pose);
    moveMouth(pose, passed);
    follow(pose, passed);
    drawnAt = clock;
    // Asked for again at each draw until there is a texture; until then the pose moves on unseen
    // and handPlaces keeps its old values.
    if (!sheet) sheet = painter.picture(data->picture());
    if (!sheet) return;
    handPlaces = look().draw(painter, sheet, pose, shownHands, place, tint);
}

} // namespace stage
