// Makes content packs for tests.
#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <string>
#include <utility>

inline void put(std::ostream& file, std::initializer_list<std::pair<int, std::uint32_t>> fields) {
    for (auto [bytes, value] : fields)
        for (; bytes > 0; --bytes, value >>= 8) file.put(static_cast<char>(value));
}

// An archive with one file, not compressed. At its end it bears its name.
inline void writePack(const std::filesystem::path& archive, const std::string& name, const std::string& content) {
    std::ofstream file(archive, std::ios::binary);
    const auto size = std::uint32_t(content.size()), length = std::uint32_t(name.size());
    put(file, {{4, 0x04034b50}, {2, 20}, {8, 0}, {4, 0}, {4, size}, {4, size}, {2, length}, {2, 0}});
    file << name << content;
    const auto list = std::uint32_t(file.tellp());
    put(file,
        {{4, 0x02014b50}, {2, 20}, {2, 20}, {8, 0}, {4, 0}, {4, size}, {4, size}, {2, length}, {8, 0}, {4, 0}, {4, 0}});
    file << name;
    const auto end = std::uint32_t(file.tellp());
    const std::string pack = archive.stem();
    put(file, {{4, 0x06054b50}, {4, 0}, {2, 1}, {2, 1}, {4, end - list}, {4, list}, {2, std::uint32_t(pack.size())}});
    file << pack;
}
