// Makes content packs for tests.
#pragma once

#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <map>
#include <sstream>
#include <string>
#include <utility>

inline void put(std::ostream& file, std::initializer_list<std::pair<int, std::uint32_t>> fields) {
    for (auto [bytes, value] : fields)
        for (; bytes > 0; --bytes, value >>= 8) file.put(static_cast<char>(value));
}

// An archive of these files, not compressed. Its sum is noted beside it, as the build does.
inline void writePack(const std::filesystem::path& archive, const std::map<std::string, std::string>& files) {
    std::ofstream file(archive, std::ios::binary);
    std::ostringstream list;
    for (const auto& [name, content] : files) {
        const auto at = std::uint32_t(file.tellp()), size = std::uint32_t(content.size());
        const auto length = std::uint32_t(name.size());
        put(file, {{4, 0x04034b50}, {2, 20}, {8, 0}, {4, 0}, {4, size}, {4, size}, {2, length}, {2, 0}});
        file << name << content;
        put(list, {{4, 0x02014b50}, {2, 20}, {2, 20}, {12, 0}, {4, size}, {4, size}, {2, length}, {12, 0}, {4, at}});
        list << name;
    }
    const auto at = std::uint32_t(file.tellp()), size = std::uint32_t(list.str().size());
    const auto number = std::uint32_t(files.size());
    file << list.str();
    put(file, {{4, 0x06054b50}, {4, 0}, {2, number}, {2, number}, {4, size}, {4, at}, {2, 0}});
    file.close();
    const std::string folder = archive.parent_path(), name = archive.filename();
    if (std::system(("cd '" + folder + "' && sha256sum " + name + " >> SHA256SUMS").c_str()) != 0) std::abort();
}
inline void writePack(const std::filesystem::path& archive, const std::string& name, const std::string& content) {
    writePack(archive, {{name, content}});
}
