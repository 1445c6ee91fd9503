#include "stage/figure/FigureFilm.h"

#include "stage/figure/FigurePlayer.h"
#include "stage/paint/SdlPainter.h"

namespace stage {

std::vector<std::string> FigureFilm::partsOf(std::string row) {
    constexpr std::string_view Then = " then ";
    std::vector<std::string> parts;
    for (std::size_t at; (at = row.find(Then)) != std::string::npos; row.erase(0, at + Then.size()))
        parts.push_back(row.substr(0, at));
    parts.push_back(std::move(row));
    return parts;
}

void FigureFilm::paint(SdlPainter& painter, const std::shared_ptr<const FigureData>& figure,
                       std::span<const std::string> clips) const {
    constexpr float Step = 1.f / 60;
    const float scale = row * 0.74f / figure->look().height(), width = row * 0.92f;
    const float height = row * float(clips.size());
    painter.begin(int(width * float(moments)), int(height), 1, {0.8f, 0.92f, 1});
    float bottom = height / 2;
    for (const std::string& clip : clips) {
        bottom -= row;
        painter.quad(nullptr, {}, {-width * float(moments) / 2, bottom, width * float(moments), 2}, {},
                     {0.45f, 0.6f, 0.75f});
        // It lives on between the moments, out of sight, so that ears and tail follow as they do in the app.
        FigurePlayer player(figure);
        player.showScenery();
        const Affine away = Affine::placed({100000, 0});
        player.set("Idle", true);
        for (int i = 0; i < 60; ++i) {
            player.advance(Step);
            player.draw(painter, away);
        }
        player.clear();
        float end = 0;
        bool isWide = false;
        for (const std::string& part : partsOf(clip)) {
            player.queue(part);
            end += player.length(part);
            if (const FigureClip* played = figure->clip(part))
                isWide |= std::ranges::any_of(played->beats, &FigureBeat::isScenery);
        }
        const float length = std::min(end, until) - from;
        const int count = isWide ? (moments + 1) / 2 : moments;
        int moment = 0;
        for (float time = 0; moment < count; time += Step) {
            // At uneven distances, or a loop could show the same pose every time.
            const float within = 0.15f + 0.7f * std::fmod(0.5f + 0.618f * float(moment), 1.f);
            const bool isSeen = time >= from + length * (float(moment) + within) / float(count);
            const float middle = (float(moment) + (isWide ? 0.42f : 0.5f)) / float(count) - 0.5f;
            const Vec2 feet = {middle * width * float(moments), bottom + row * 0.06f};
            player.draw(painter, isSeen ? Affine::placed(feet, 0, {scale, scale}) : away);
            moment += isSeen;
            player.advance(Step);
        }
    }
}

} // namespace stage
