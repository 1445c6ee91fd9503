// Particles (see there) that are short texts instead of pictures, such as digits:
//
//     <LetterParticles text="1 2 3 +" rate="11" during="2.6" size="34 56" …/>
#pragma once

#include <string>
#include <vector>

#include "stage/widgets/Particles.h"

namespace stage {

class LetterParticles : public Particles {
public:
    // How the app writes such a text in its current language; asked each time the effect is shown.
    using Writing = std::string (*)(const std::string& text);
    static inline constinit Writing writing = nullptr;

    void read(const Attributes& attributes) override;

protected:
    std::vector<TextureRef> looks(Painter& painter) const override;

private:
    std::vector<std::string> texts_;
};

} // namespace stage
