// What can be told of an MP4 file from its outermost boxes, without any library.
#pragma once

#include <string>

namespace stage {

// Whether the file on the disk is an MP4 and all of it is there. Whether it plays shows only when it is opened.
bool isWholeMp4(const std::string& file);

} // namespace stage
