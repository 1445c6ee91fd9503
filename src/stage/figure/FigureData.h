// Everything about one figure that its players share: its look and all its clips.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/figure/FigureClip.h"
#include "stage/figure/FigureLook.h"

namespace stage {

class FigureData {
public:
    FigureData(std::string picture, std::string_view look, std::span<const std::string> clipFiles);

    // Letter case is ignored. Null if there is no such clip.
    const FigureClip* clip(std::string_view name) const;
    const std::vector<FigureClip>& clips() const { return all_; }
    const FigureLook& look() const { return appearance_; }
    // What could not be understood in the clip files; such lines are left out.
    const std::vector<std::string>& faults() const { return wrong_; }

    // The path of the texture.
    const std::string& picture() const { return path_; }

private:
    struct Draft {
        std::string name;
        std::vector<std::string_view> lines;
        bool isWritten = false;
    };
    void write(std::vector<Draft>& drafts, std::size_t number);

    std::string path_;
    FigureLook appearance_;
    std::vector<FigureClip> all_;
    std::unordered_map<std::string, std::size_t> index_;
    std::vector<std::string> wrong_;
};

// The figure of this name ("Tovik") from the content, shared by all who show it and freed with the last of them. Its
// clips are those below Figures/Common/ and Figures/<name>/, also of the packs that are open at this moment. Null, with
// a line in the log, if there is no such figure.
std::shared_ptr<const FigureData> figureNamed(std::string_view name);

} // namespace stage
