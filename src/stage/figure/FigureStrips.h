// Clips as strips of pictures, for those who write them: a few moments side by side, one row a clip.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "stage/figure/FigureData.h"

namespace stage {

class SdlPainter;

struct FigureStrips {
    int moments = 8;
    float row = 230;              // pixels
    float from = 0, until = 1000; // seconds: only this part of the clips

    // The clips of one row: "Dance_Pose then Dance_Loop" are two, one following the other.
    static std::vector<std::string> partsOf(std::string row);

    // Begins a frame of the painter's and paints all rows into it; whoever calls saves it and ends the frame.
    void paint(SdlPainter& painter, const std::shared_ptr<const FigureData>& figure,
               std::span<const std::string> clips) const;
};

} // namespace stage
