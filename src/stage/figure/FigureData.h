// Everything about one figure that its players share: its look and all its clips.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/figure/FigureClip.h"
#include "stage/figure/FigureLook.h"

namespace stage {

class FigureData {
public:
    struct Files {
        FigureFile look;
        std::vector<FigureFile> props;
        std::vector<FigureFile> common, own; // clips; one of its own takes the place of a common one
    };
    explicit FigureData(const Files& files);

    // Letter case is ignored. Null if there is no such clip.
    const FigureClip* clip(std::string_view name) const;
    const std::vector<FigureClip>& clips() const { return all_; }
    const FigureLook& look() const { return appearance_; }
    // What could not be understood in its files, with file and line; such lines are left out.
    const std::vector<std::string>& faults() const { return wrong_; }

private:
    struct Draft {
        std::string name;
        const FigureFile* file = nullptr;
        int line = 0;
        bool isCommon = false;
        std::vector<Words> lines;
        bool isWritten = false;
    };
    void gather(const FigureFile& file, bool isCommon, std::vector<Draft>& drafts);
    void write(std::vector<Draft>& drafts, std::size_t number);
    std::string prefixed(std::string_view name) const;
    void complain(const FigureFile& file, int line, const std::string& what);

    std::vector<std::string> wrong_;
    FigureLook appearance_;
    std::vector<FigureClip> all_;
    std::unordered_map<std::string, std::size_t> index_;
};

// The figure of this name ("Tovik") from the content, shared by all who show it and freed with the last of them. Its
// clips are those below Figures/Common/ and Figures/<name>/, its props those of Figures/Props/, also of the packs that
// are open at this moment. Null, with a line in the log, if there is no such figure.
std::shared_ptr<const FigureData> figureNamed(std::string_view name);

} // namespace stage
