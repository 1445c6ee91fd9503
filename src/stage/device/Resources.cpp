#include "stage/device/Resources.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <shared_mutex>
#include <utility>

#include <SDL_filesystem.h>
#include <physfs.h>

#include "stage/base/Log.h"
#include "stage/base/Reading.h"

namespace stage {
namespace {

namespace fs = std::filesystem;

constexpr int DeepestFolder = 20;

// Path in lower case -> path as it is spelled.
std::map<std::string, std::string, std::less<>> files;
// "<pack>/<a file's name in lower case, without its ending>" -> path.
std::multimap<std::string, std::string, std::less<>> assets;
std::shared_mutex guard;
std::string contentFolder;

std::string withoutEnding(const std::string& path) {
    const auto dot = path.rfind('.');
    return dot == std::string::npos || path.find('/', dot) != std::string::npos ? path : path.substr(0, dot);
}

std::string lastName(const std::string& path) { return path.substr(path.rfind('/') + 1); }

const char* reason() { return PHYSFS_getErrorByCode(PHYSFS_getLastErrorCode()); }

// Calls found for every file below a folder of the search path.
template <class Found> void walk(const std::string& folder, const Found& found) {
    if (std::ranges::count(folder, '/') > DeepestFolder) return logOnce(folder + " lies too deep in other folders");
    char** const names = PHYSFS_enumerateFiles(folder.c_str());
    if (!names) return;
    for (char** name = names; *name; ++name) {
        const std::string path = folder.empty() ? *name : folder + "/" + *name;
        PHYSFS_Stat stat;
        if (!PHYSFS_stat(path.c_str(), &stat)) continue;
        if (stat.filetype == PHYSFS_FILETYPE_DIRECTORY)
            walk(path, found);
        else
            found(path);
    }
    PHYSFS_freeList(names);
}

// Every pack has its own indexes and tables of texts; what these folders hold is there only once.
bool isAskedByPlainPath(std::string_view path) {
    return path.starts_with("templates/") || path.starts_with("objects/") ||
           (path.starts_with("texture/") && path != "texture/index.txt");
}

bool start() {
    if (PHYSFS_isInit()) return true;
    if (!PHYSFS_init("abacoro")) {
        log(std::string("the content cannot be read: ") + reason());
        return false;
    }
    return true;
}

std::string besideTheProgram() {
    char* const base = SDL_GetBasePath();
    const fs::path program = base ? base : ".";
    SDL_free(base);
    for (const char* place : {"content", "../content", "../share/abacoro/content"})
        if (std::error_code error; fs::is_directory(program / place, error))
            return (program / place).lexically_normal().string();
    return "";
}

// PhysicsFS reads an archive's list a few bytes at a time, and by itself asks the system for each of them.
class BufferedFile {
public:
    // Null if it cannot be read. It goes with its `destroy`.
    static PHYSFS_Io* open(const std::string& path) {
        std::unique_ptr<BufferedFile> made(new BufferedFile(path));
        return made->file_.is_open() ? &made.release()->io_ : nullptr;
    }

private:
    explicit BufferedFile(const std::string& path) : path_(path), file_(path, std::ios::binary | std::ios::ate) {
        length_ = file_.tellg();
        file_.seekg(0);
    }
    static BufferedFile& of(PHYSFS_Io* io) { return *static_cast<BufferedFile*>(io->opaque); }

    static PHYSFS_sint64 read(PHYSFS_Io* io, void* to, PHYSFS_uint64 count) {
        std::ifstream& file = of(io).file_;
        if (file.read(static_cast<char*>(to), std::streamsize(count)).bad()) return -1;
        file.clear();
        of(io).at_ += file.gcount();
        return file.gcount();
    }
    static int seek(PHYSFS_Io* io, PHYSFS_uint64 place) {
        BufferedFile& it = of(io);
        if (std::exchange(it.at_, PHYSFS_sint64(place)) != PHYSFS_sint64(place)) it.file_.seekg(it.at_);
        return !it.file_.fail();
    }

    std::string path_;
    std::ifstream file_;
    PHYSFS_sint64 length_ = 0, at_ = 0;
    PHYSFS_Io io_{.opaque = this,
                  .read = read,
                  .seek = seek,
                  .tell = [](PHYSFS_Io* io) { return of(io).at_; },
                  .length = [](PHYSFS_Io* io) { return of(io).length_; },
                  .duplicate = [](PHYSFS_Io* io) { return open(of(io).path_); },
                  .destroy = [](PHYSFS_Io* io) { delete &of(io); }};
};

bool mountPack(const std::string& archive, const std::string& root) {
    std::error_code none;
    const bool isNewFile = std::filesystem::is_regular_file(archive, none) && !PHYSFS_getMountPoint(archive.c_str());
    PHYSFS_Io* file = isNewFile ? BufferedFile::open(archive) : nullptr;
    if (!file) return PHYSFS_mount(archive.c_str(), root.c_str(), 1);
    if (PHYSFS_mountIo(file, archive.c_str(), root.c_str(), 1)) return true;
    file->destroy(file);
    return false;
}

} // namespace

bool Resources::open(const std::string& folder) {
    close();
    contentFolder = folder.empty() ? besideTheProgram() : folder;
    if (contentFolder.empty()) {
        log("content is missing: no such folder beside the program");
        return false;
    }
    if (!start()) return false;
    if (!PHYSFS_mount(contentFolder.c_str(), "/", 1)) {
        log(contentFolder + " cannot be opened: " + reason());
        return false;
    }
    const std::unique_lock lock(guard);
    walk("", [](const std::string& path) { files.try_emplace(lowered(path), path); });
    return true;
}

bool Resources::openPack(const std::string& name, const std::string& archive) {
    if (!start()) return false;
    const std::string root = "packs/" + name;
    if (!mountPack(archive, root)) {
        log(archive + " is not a readable content pack: " + reason());
        return false;
    }
    std::vector<std::string> paths;
    walk(root, [&](const std::string& path) { paths.push_back(path); });
    const std::unique_lock lock(guard);
    for (const std::string& path : paths) {
        const std::string inside = lowered(path.substr(root.size() + 1));
        files.insert_or_assign(lowered(path), path);
        if (const auto [first, isNew] = files.try_emplace(inside, path);
            !isNew && first->second != path && isAskedByPlainPath(inside))
            logOnce(path + " has the same name as " + first->second);
        assets.emplace(name + "/" + withoutEnding(lastName(inside)), path);
    }
    return true;
}

std::vector<std::string> Resources::openBuiltPacks() {
    std::vector<std::string> names;
    for (const fs::path& archive : fs::directory_iterator(contentFolder + "/../packs"))
        if (archive.extension() == ".pack" && openPack(archive.stem(), archive)) names.push_back(archive.stem());
    return names;
}

void Resources::closePack(const std::string& name, const std::string& archive) {
    const std::unique_lock lock(guard);
    const auto isOfIt = [root = "packs/" + name + "/"](const auto& entry) { return entry.second.starts_with(root); };
    std::erase_if(files, isOfIt);
    std::erase_if(assets, isOfIt);
    PHYSFS_unmount(archive.c_str());
}

void Resources::close() {
    const std::unique_lock lock(guard);
    files.clear();
    assets.clear();
    contentFolder.clear();
    if (PHYSFS_isInit()) PHYSFS_deinit();
}

bool Resources::has(std::string_view path) {
    const std::shared_lock lock(guard);
    return files.contains(lowered(path));
}

std::optional<std::string> Resources::read(std::string_view path) {
    std::string spelled;
    {
        const std::shared_lock lock(guard);
        const auto found = files.find(lowered(path));
        if (found != files.end()) spelled = found->second;
    }
    if (spelled.empty()) {
        logOnce(std::string(path) + " is missing");
        return {};
    }
    PHYSFS_File* const file = PHYSFS_openRead(spelled.c_str());
    const auto size = file ? PHYSFS_fileLength(file) : -1;
    std::string content(static_cast<std::size_t>(std::max<PHYSFS_sint64>(size, 0)), '\0');
    const bool whole = size >= 0 && PHYSFS_readBytes(file, content.data(), content.size()) == size;
    if (!whole) logOnce(std::string(path) + " cannot be read: " + reason());
    if (file) PHYSFS_close(file);
    if (!whole) return {};
    return content;
}

std::vector<std::string> Resources::list(std::string_view folder, std::string_view ending) {
    std::string start = lowered(folder);
    if (!start.empty() && !start.ends_with('/')) start += '/';
    const std::string end = lowered(ending);
    std::vector<std::string> found;
    const std::shared_lock lock(guard);
    for (auto file = files.lower_bound(start); file != files.end() && file->first.starts_with(start); ++file)
        if (file->first.ends_with(end)) found.push_back(file->second);
    return found;
}

std::string Resources::inPack(std::string_view pack, std::string_view asset) {
    const std::string end = "/" + lowered(asset), name = std::string(pack) + "/" + lastName(end);
    const std::shared_lock lock(guard);
    for (const std::string& key : {name, withoutEnding(name)})
        for (auto [file, last] = assets.equal_range(key); file != last; ++file)
            if (const std::string path = lowered(file->second);
                path.ends_with(end) || withoutEnding(path).ends_with(end))
                return file->second;
    return "";
}

std::string Resources::packOf(std::string_view path) {
    constexpr std::string_view Packs = "packs/";
    const std::shared_lock lock(guard);
    const auto found = files.find(lowered(path));
    if (found == files.end() || !found->second.starts_with(Packs)) return "";
    return found->second.substr(Packs.size(), found->second.find('/', Packs.size()) - Packs.size());
}

const std::string& Resources::folder() { return contentFolder; }

} // namespace stage
