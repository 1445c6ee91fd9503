#include "stage/video/Mp4.h"

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <set>

namespace stage {
namespace {

constexpr int MostBoxes = 1000;

std::uint64_t readNumber(std::istream& in, int bytes) {
    std::uint64_t number = 0;
    while (bytes-- > 0) number = number << 8 | std::uint8_t(in.get());
    return number;
}

} // namespace

// Each box begins with its size and its kind; together they fill the file to the byte.
bool isWholeMp4(const std::string& file) {
    std::error_code error;
    const std::uint64_t size = std::filesystem::file_size(file, error);
    if (error) return false;
    std::ifstream in(file, std::ios::binary);
    std::set<std::string> kinds;
    std::uint64_t at = 0;
    for (int boxes = 0; at < size && boxes < MostBoxes; ++boxes) {
        in.seekg(std::streamoff(at));
        std::uint64_t length = readNumber(in, 4);
        std::string kind(4, ' ');
        in.read(kind.data(), 4);
        if (length == 1) length = readNumber(in, 8);
        if (length == 0) length = size - at; // the last one may leave it open
        if (!in || length < 8 || length > size - at || (at == 0 && kind != "ftyp")) return false;
        kinds.insert(kind);
        at += length;
    }
    return at == size && kinds.contains("moov") && kinds.contains("mdat");
}

} // namespace stage
