// Texts that people have typed. They may be in any script, whatever the language of the app.
#pragma once

#include <string>
#include <string_view>

namespace stage {

struct Writing {
    // By its first letter.
    static bool isRightToLeft(std::string_view line);
    // One line as it has to be drawn.
    static std::string asSeen(std::string_view line);

    // Turns and joins a line with right-to-left letters in it; whoever knows those scripts registers here.
    using Turn = std::string (*)(std::string_view line);
    static inline constinit Turn turn = nullptr;
};

} // namespace stage
