// Somebody who stands in a line-up, and waves and says hello when the light has come.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/figure/Figure.h"
#include "stage/sound/Sound.h"

namespace abacoro::house {

// Template attributes: voice, and the clips idle, raise, wave and lower. Of idle and wave the figure also has a
// variant that ends in "_EB".
class Greeter : public Component {
public:
    void wave() { figure_->play(raise_); } // until stopWaving
    void stopWaving() { figure_->play(lower_); }
    void showName();
    void hideName();
    const SoundClip* voice() const { return sounds().find(voice_); }

    void read(const Attributes& attributes) override;

protected:
    void activated() override;

private:
    void goOnAfter(const std::string& clip);
    void repeat(const std::string& clip, int beforeVariant);

    Child<Figure> figure_{this, "Figure"};
    Child<Node> name_{this, "Plate/txtName"};
    std::string voice_, idle_, raise_, wave_, lower_;
    int passes_ = 0; // since the last variant
};

} // namespace abacoro::house
