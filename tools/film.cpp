// Shows clips of a figure as strips: eight moments side by side, one row a clip.
//     build/film Tovik film.png Idle Clapping "Word_Problem/Correct/Tk_N_Best"
// Without clips it lists them with their lengths. ROW=300 makes the rows so many pixels high, FROM=1 UNTIL=1.5
// shows that half second only, MOMENTS=3 three pictures.
#include <cstdio>
#include <cstdlib>

#include "stage/FigurePlayer.h"
#include "stage/Resources.h"
#include "stage/SdlPainter.h"

using namespace stage;

namespace {

constexpr float Step = 1.f / 60;

float setting(const char* name, float otherwise) {
    const char* text = std::getenv(name);
    return text ? std::strtof(text, nullptr) : otherwise;
}

const int Moments = int(setting("MOMENTS", 8));

// Lets a figure play from its rest into the clip, as it does in the app, and paints it at eight moments.
void filmClip(Painter& painter, const std::shared_ptr<const FigureData>& figure, const char* clip, float ground,
              float width, float scale) {
    FigurePlayer player(figure);
    const Affine away = Affine::placed({100000, 0});
    player.set("Idle", true);
    for (int i = 0; i < 60; ++i) {
        player.advance(Step);
        player.draw(painter, away);
    }
    if (!player.set(clip)) std::printf("there is no clip %s\n", clip);
    const float from = setting("FROM", 0), length = std::min(player.length(clip), setting("UNTIL", 1000)) - from;
    int moment = 0;
    for (float time = 0; moment < Moments; time += Step) {
        const bool isShown = time >= from + length * (float(moment) + 0.5f) / Moments;
        const float x = (float(moment) + 0.5f - Moments / 2.f) * width;
        player.draw(painter, isShown ? Affine::placed({x, ground}, 0, {scale, scale}) : away);
        moment += isShown;
        player.advance(Step);
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 2 || !Resources::open()) {
        std::puts("film FIGURE [PICTURE.png CLIP...]");
        return 2;
    }
    const auto figure = figureNamed(words[1]);
    if (!figure) return 1;
    if (count < 4) {
        for (const FigureClip& clip : figure->clips())
            std::printf("%6.2f  %s\n", double(clip.length), clip.name.c_str());
        return 0;
    }
    const int rows = count - 3;
    const float row = setting("ROW", 230), scale = row * 0.74f / figure->look().height(), width = row * 0.92f;
    const float height = row * float(rows);
    SdlPainter painter;
    painter.setPatient(true);
    painter.begin(int(width * Moments), int(height), 1, {0.8f, 0.92f, 1});
    for (int i = 0; i < rows; ++i) {
        const float bottom = height / 2 - row * float(i + 1);
        painter.quad(nullptr, {}, {-width * Moments / 2, bottom, width * Moments, 2}, {}, {0.45f, 0.6f, 0.75f});
        filmClip(painter, figure, words[i + 3], bottom + row * 0.06f, width, scale);
    }
    const bool isSaved = painter.save(words[2]);
    painter.end();
    return isSaved ? 0 : 1;
}
