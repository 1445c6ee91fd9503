#include "stage/figure/FigureData.h"

#include <algorithm>

#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/device/Resources.h"
#include "stage/figure/FigureText.h"

namespace stage {

FigureData::FigureData(const Files& files) : appearance_(files.look, files.props, wrong_) {
    // First all names, so that clips may be like others in any file.
    std::vector<Draft> drafts;
    for (const FigureFile& file : files.common) gather(file, true, drafts);
    for (const FigureFile& file : files.own) gather(file, false, drafts);
    all_.resize(drafts.size());
    for (std::size_t i = 0; i < drafts.size(); ++i) write(drafts, i);
}

void FigureData::complain(const FigureFile& file, int line, const std::string& what) {
    wrong_.push_back(file.path + ":" + std::to_string(line) + ": " + what);
}

std::string FigureData::prefixed(std::string_view name) const {
    std::string full(name);
    if (const std::size_t star = full.find('*'); star != std::string::npos) full.replace(star, 1, appearance_.prefix());
    return full;
}

void FigureData::gather(const FigureFile& file, bool isCommon, std::vector<Draft>& drafts) {
    Draft leftOut, *draft = nullptr;
    forEachLine(file.text, [&](const Words& line) {
        Words words = line;
        if (words.next() != "clip")
            return draft ? draft->lines.push_back(line) : complain(file, line.line(), "a line before the first clip");
        const std::string name = prefixed(words.remaining());
        const auto [place, isNew] = index_.try_emplace(lowered(name), drafts.size());
        if (isNew) drafts.emplace_back();
        draft = &drafts[place->second];
        if (isNew || draft->isCommon != isCommon) {
            *draft = {name, &file, line.line(), isCommon};
            return;
        }
        complain(file, line.line(),
                 name + " is written already in " + draft->file->path + ":" + std::to_string(draft->line));
        draft = &leftOut;
    });
}

void FigureData::write(std::vector<Draft>& drafts, std::size_t number) {
    Draft& draft = drafts[number];
    if (draft.isWritten) return;
    draft.isWritten = true;
    FigureClip clip;
    for (Words words : draft.lines) {
        const std::string_view line = words.remaining(), key = words.next();
        if (key == "like") {
            constexpr std::string_view Mirrored = " mirrored";
            std::string_view name = words.remaining();
            const bool isMirrored = name.ends_with(Mirrored);
            if (isMirrored) name.remove_suffix(Mirrored.size());
            const auto other = index_.find(lowered(prefixed(name)));
            if (other != index_.end()) write(drafts, other->second);
            if (other == index_.end() || all_[other->second].name.empty()) {
                complain(*draft.file, words.line(), "no clip to be like in: " + std::string(line));
                continue;
            }
            clip = all_[other->second];
            if (isMirrored) clip.mirror();
        } else if (key == "length" && !clip.beats.empty()) {
            clip.stretch(std::max(0.05f, words.number()));
        } else if (const std::string fault = addLine(clip, line, appearance_); !fault.empty()) {
            complain(*draft.file, words.line(), fault);
        }
    }
    clip.name = draft.name;
    if (clip.origin.empty()) clip.origin = clip.name;
    all_[number] = std::move(clip);
}

const FigureClip* FigureData::clip(std::string_view name) const {
    const auto found = index_.find(lowered(name));
    return found == index_.end() ? nullptr : &all_[found->second];
}

std::shared_ptr<const FigureData> figureNamed(std::string_view name) {
    using Paths = std::vector<std::string>;
    struct Known {
        std::array<Paths, 3> paths; // a pack that is opened later may bring more
        std::weak_ptr<const FigureData> data;
    };
    static std::unordered_map<std::string, Known> figures;

    const std::string path = "Figures/" + std::string(name);
    const std::array paths = {Resources::list("Figures/Props", ".props"), Resources::list("Figures/Common", ".clips"),
                              Resources::list(path, ".clips")};
    Known& known = figures[lowered(name)];
    if (auto data = known.data.lock(); data && known.paths == paths) return data;

    const auto look = Resources::read(path + ".figure");
    if (!look) return nullptr;
    const auto read = [](const Paths& all) {
        std::vector<FigureFile> files;
        for (const std::string& file : all) files.push_back({file, Resources::read(file).value_or("")});
        return files;
    };
    const auto data = std::make_shared<const FigureData>(
        FigureData::Files{{path + ".figure", *look}, read(paths[0]), read(paths[1]), read(paths[2])});
    if (data->look().part("head") < 0) {
        logOnce(path + ".figure has no parts to paint");
        return nullptr;
    }
    for (const std::string& fault : data->faults()) logOnce(fault);
    known = {paths, data};
    return data;
}

} // namespace stage
