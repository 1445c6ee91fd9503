#include "stage/FigureData.h"

#include <algorithm>
#include <cctype>

#include "stage/FigureText.h"
#include "stage/Log.h"
#include "stage/Resources.h"

namespace stage {

namespace {

std::string lowered(std::string_view name) {
    std::string result(name);
    for (char& c : result) c = char(std::tolower(static_cast<unsigned char>(c)));
    return result;
}

void stretch(FigureClip& clip, float length) {
    const float factor = length / clip.length;
    for (FigureBeat& beat : clip.beats) beat.from *= factor, beat.to *= factor;
    for (FigureTrack& track : clip.tracks)
        for (Vec2& point : track.points) point.x *= factor;
    for (FigureEvent& event : clip.events) event.time *= factor;
    clip.length = length;
}

void mirror(FigureClip& clip) {
    for (FigureBeat& beat : clip.beats) {
        std::swap(beat.left, beat.right);
        if (beat.prop.place == FigureProp::Place::LeftHand)
            beat.prop.place = FigureProp::Place::RightHand;
        else if (beat.prop.place == FigureProp::Place::RightHand)
            beat.prop.place = FigureProp::Place::LeftHand;
        beat.prop.x = -beat.prop.x;
        beat.prop.turn = -beat.prop.turn;
    }
}

} // namespace

FigureData::FigureData(std::string picture, std::string_view lookText, std::span<const std::string> clipFiles)
    : path(std::move(picture)), appearance(lookText) {
    for (const std::string& text : clipFiles) read(text);
}

void FigureData::read(std::string_view text) {
    FigureClip* clip = nullptr;
    forEachLine(text, [&](Words words) {
        const std::string_view line = words.remaining();
        const std::string_view key = words.next();
        if (key == "clip") {
            // A clip written again takes the place of the first one.
            const std::string name(words.remaining());
            const auto [place, isNew] = index.try_emplace(lowered(name), all.size());
            if (isNew) all.emplace_back();
            clip = &all[place->second];
            *clip = {};
            clip->name = name;
        } else if (!clip) {
            wrong.push_back("a line before the first clip: " + std::string(line));
        } else if (key == "like" || key == "mirrored") {
            const FigureClip* other = this->clip(words.remaining());
            if (!other || other == clip) {
                wrong.push_back(clip->name + ": no clip to be like in: " + std::string(line));
                return;
            }
            const std::string name = clip->name;
            *clip = *other;
            clip->name = name;
            if (key == "mirrored") mirror(*clip);
        } else if (key == "length" && !clip->beats.empty()) {
            stretch(*clip, std::max(0.05f, words.number()));
        } else if (std::string fault = addLine(*clip, line, appearance); !fault.empty()) {
            wrong.push_back(clip->name + ": " + fault);
        }
    });
}

const FigureClip* FigureData::clip(std::string_view name) const {
    const auto found = index.find(lowered(name));
    return found == index.end() ? nullptr : &all[found->second];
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
    for (const std::string& fault : data->faults()) log(path + ": " + fault);
    known = {std::move(files), data};
    return data;
}

} // namespace stage
