// Shows clips of a figure as strips: eight moments side by side, one row a clip.
//     build/strips Tovik strips.png Idle Clapping "Word_Problem/Correct/Tk_N_Best"
// "Dance_Pose then Dance_Loop" in one row shows how one clip goes on in the next.
// Without clips it lists them with their lengths. ROW=300 makes the rows so many pixels high, FROM=1 UNTIL=1.5
// shows that half second only, MOMENTS=3 three pictures.
#include <cstdio>
#include <cstdlib>

#include "stage/device/Resources.h"
#include "stage/figure/FigureStrips.h"
#include "stage/paint/SdlPainter.h"

using namespace stage;

namespace {

float setting(const char* name, float otherwise) {
    const char* text = std::getenv(name);
    return text ? std::strtof(text, nullptr) : otherwise;
}

} // namespace

int main(int count, char** words) {
    if (count < 2 || !Resources::open()) {
        std::puts("strips FIGURE [PICTURE.png CLIP...]");
        return 2;
    }
    Resources::openBuiltPacks();
    const auto figure = figureNamed(words[1]);
    if (!figure) return 1;
    if (count < 4) {
        for (const FigureClip& clip : figure->clips())
            std::printf("%6.2f  %s\n", double(clip.length), clip.name.c_str());
        return 0;
    }
    const std::vector<std::string> clips(words + 3, words + count);
    for (const std::string& clip : clips) {
        for (const std::string& part : FigureStrips::partsOf(clip)) {
            if (figure->clip(part)) continue;
            std::printf("%s has no clip \"%s\"\n", words[1], part.c_str());
            return 1;
        }
    }
    const FigureStrips strips{int(setting("MOMENTS", 8)), setting("ROW", 230), setting("FROM", 0),
                              setting("UNTIL", 1000)};
    SdlPainter painter;
    painter.setPatient(true);
    strips.paint(painter, figure, clips);
    const bool isSaved = painter.save(words[2]);
    painter.end();
    return isSaved ? 0 : 1;
}
