#include "stage/figure/FigureData.h"

#include <algorithm>

#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Resources.h"
#include "stage/figure/FigureText.h"

namespace stage {

namespace {

void stretch(FigureClip& clip, float length) {
    const float factor = length / clip.length;
    for (FigureBeat& beat : clip.beats) beat.from *= factor, beat.to *= factor;
    for (FigureTrack& track : clip.tracks)
        for (Vec2& point : track.points) point.x *= factor;
    for (FigureEvent& event : clip.events) event.time *= factor;
    clip.length = length;
}

} // namespace

FigureData::FigureData(std::string picture, std::string_view lookText, std::span<const std::string> clipFiles)
    : path_(std::move(picture)), appearance_(lookText) {
    // First all names, so that clips may be like others in any file.
    std::vector<Draft> drafts;
    for (const std::string& text : clipFiles) {
        Draft* draft = nullptr;
        forEachLine(text, [&](Words words) {
            const std::string_view line = words.remaining();
            if (words.next() != "clip") {
                if (draft)
                    draft->lines.push_back(line);
                else
                    wrong_.push_back("a line before the first clip: " + std::string(line));
                return;
            }
            // A clip written again takes the place of the first one.
            const std::string name(words.remaining());
            const auto [place, isNew] = index_.try_emplace(lowered(name), drafts.size());
            if (isNew) drafts.emplace_back();
            draft = &drafts[place->second];
            *draft = {};
            draft->name = name;
        });
    }
    all_.resize(drafts.size());
    for (std::size_t i = 0; i < drafts.size(); ++i) write(drafts, i);
}

void FigureData::write(std::vector<Draft>& drafts, std::size_t number) {
    Draft& draft = drafts[number];
    if (draft.isWritten) return;
    draft.isWritten = true;
    FigureClip clip;
    for (const std::string_view line : draft.lines) {
        Words words(line);
        const std::string_view key = words.next();
        if (key == "like") {
            const auto other = index_.find(lowered(words.remaining()));
            if (other != index_.end()) write(drafts, other->second);
            if (other == index_.end() || all_[other->second].name.empty()) {
                wrong_.push_back(draft.name + ": no clip to be like in: " + std::string(line));
                continue;
            }
            clip = all_[other->second];
        } else if (key == "length" && !clip.beats.empty()) {
            stretch(clip, std::max(0.05f, words.number()));
        } else if (const std::string fault = addLine(clip, line, appearance_); !fault.empty()) {
            wrong_.push_back(draft.name + ": " + fault);
        }
    }
    clip.name = draft.name;
    all_[number] = std::move(clip);
}

const FigureClip* FigureData::clip(std::string_view name) const {
    const auto found = index_.find(lowered(name));
    return found == index_.end() ? nullptr : &all_[found->second];
}

std::shared_ptr<const FigureData> figureNamed(std::string_view name) {
    struct Known {
        std::vector<std::string> files; // a pack that is opened later may bring more
        std::weak_ptr<const FigureData> data;
    };
    static std::unordered_map<std::string, Known> figures;

    const std::string path = "Figures/" + std::string(name);
    std::vector<std::string> files = Resources::list("Figures/Common", ".clips");
    for (std::string& file : Resources::list(path, ".clips")) files.push_back(std::move(file));
    Known& known = figures[lowered(name)];
    if (auto data = known.data.lock(); data && known.files == files) return data;

    const auto look = Resources::read(path + ".figure");
    if (!look) return nullptr;
    std::vector<std::string> clips;
    for (const std::string& file : files) clips.push_back(Resources::read(file).value_or(""));
    const auto data = std::make_shared<const FigureData>(path, *look, clips);
    if (data->look().part("head") < 0) {
        logOnce(path + ".figure has no parts to paint");
        return nullptr;
    }
    for (const std::string& fault : data->faults()) logOnce(path + ": " + fault);
    known = {std::move(files), data};
    return data;
}

} // namespace stage
