// One line for each thing that went wrong, naming the file or node and what is wrong with it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace stage {

// Writes the line to the error output. The app goes on with what it has.
void log(std::string_view line);
// For what is found again and again, such as a fault in the content: the same line is written only once.
void logOnce(std::string_view line);

// How many lines were logged so far: a test compares it before and after.
int logCount();
// The newest line.
std::string lastLog();
// The lines since the last call, the first hundred at most. Plays and tests fail on those that they did not expect.
std::vector<std::string> takeLog();
// What was written only once will be written once more. For tests that follow each other.
void forgetLog();

} // namespace stage
