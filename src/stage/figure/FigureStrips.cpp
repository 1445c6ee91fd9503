#include "stage/figure/FigureStrips.h"

#include <utility>

#include "stage/figure/FigurePlayer.h"
#include "stage/paint/SdlPainter.h"

namespace stage {

namespace {

constexpr float Step = 1.f / 60;
constexpr float WideScenery = 400; // a row with such a thing shows half as many moments

// One frame of each equal part of the time: the one that looks least like the last two and the beginning. At even
// distances a loop could show the same pose every time.
std::vector<int> framesToShow(FigurePlayer player, float from, float until, int count) {
    constexpr std::array Points = {"crown", "mouth", "leftHand", "rightHand", "leftFoot", "rightFoot"};
    std::vector<std::array<Vec2, Points.size()>> poses(std::size_t(std::max(from, until) / Step) + 2);
    for (auto& pose : poses) {
        std::ranges::transform(Points, pose.begin(), [&](const char* name) { return *player.point(name); });
        player.advance(Step);
    }
    const auto apart = [&](int a, int b) {
        float sum = 0;
        for (std::size_t i = 0; i < Points.size(); ++i)
            sum += distance(poses[std::size_t(a)][i], poses[std::size_t(b)][i]);
        return sum;
    };
    const auto frameAt = [&](float parts) {
        return int((from + std::max(0.f, until - from) * parts / float(count)) / Step);
    };
    std::vector<int> frames;
    for (int part = 0, last = 0, before = 0; part < count; ++part) {
        const auto novelty = [&](int frame) {
            return apart(frame, last) + 0.5f * apart(frame, before) + 0.7f * apart(frame, 0);
        };
        int best = frameAt(float(part) + 0.15f);
        for (int frame = best; frame <= frameAt(float(part) + 0.85f); ++frame)
            if (novelty(frame) > novelty(best)) best = frame;
        before = std::exchange(last, best);
        frames.push_back(best);
    }
    return frames;
}

} // namespace

std::vector<std::string> FigureStrips::partsOf(std::string row) {
    constexpr std::string_view Then = " then ";
    std::vector<std::string> parts;
    for (std::size_t at; (at = row.find(Then)) != std::string::npos; row.erase(0, at + Then.size()))
        parts.push_back(row.substr(0, at));
    parts.push_back(std::move(row));
    return parts;
}

void FigureStrips::paint(SdlPainter& painter, const std::shared_ptr<const FigureData>& figure,
                         std::span<const std::string> clips) const {
    const float scale = row * 0.74f / figure->look().height(), width = row * 0.92f * float(moments);
    const float height = row * float(clips.size());
    painter.begin(int(width), int(height), 1, {0.8f, 0.92f, 1});
    float bottom = height / 2;
    for (const std::string& clip : clips) {
        bottom -= row;
        painter.quad(nullptr, {}, {-width / 2, bottom, width, 2}, {}, {0.45f, 0.6f, 0.75f});
        painter.clip({-width / 2, bottom, width, row});
        FigurePlayer player(figure);
        player.film();
        float end = 0;
        bool isWide = false;
        for (const std::string& part : partsOf(clip)) {
            if (!player.queue(part)) continue;
            end += player.length(part);
            isWide |= std::ranges::any_of(figure->clip(part)->beats, [&](const FigureBeat& beat) {
                return beat.isScenery && figure->look().sheet().parts[std::size_t(beat.prop.part)].box.w > WideScenery;
            });
        }
        const int count = isWide ? (moments + 1) / 2 : moments;
        int frame = 0;
        float x = ((isWide ? 0.4f : 0.5f) / float(count) - 0.5f) * width;
        for (const int seen : framesToShow(player, from, std::min(end, until), count)) {
            // It lives on between the moments, out of sight, so that ears and tail follow as they do in the app.
            for (; frame <= seen; ++frame) {
                player.draw(painter,
                            Affine::placed({frame == seen ? x : 100000, bottom + row * 0.06f}, 0, {scale, scale}));
                player.advance(Step);
            }
            x += width / float(count);
        }
        painter.unclip();
    }
}

} // namespace stage
