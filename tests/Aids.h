// What tests need again and again: time that passes, and a folder of their own.
#pragma once

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "stage/scene/World.h"

inline void frames(long count) {
    for (; count > 0; --count) stage::world().step(1 / 60.f);
}
inline void pass(float seconds) { frames(std::lround(seconds * 60)); }

// Empty at the beginning, and gone at the end. In memory where there is such a place: waiting for a disk proves
// nothing.
class OwnFolder : public std::filesystem::path {
public:
    OwnFolder() : path(made()) {}
    OwnFolder(const OwnFolder&) = delete;
    ~OwnFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(*this, ignored);
    }

private:
    static std::string made() {
        const path memory = "/dev/shm", place = is_directory(memory) ? memory : std::filesystem::temp_directory_path();
        std::string name = place / "abacoro-XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the data can be made");
        return name;
    }
};
