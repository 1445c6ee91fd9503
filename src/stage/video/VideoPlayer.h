// A film on a node, as large as fits inside it. Its time is the app's clock: picture and sound follow that, and a
// picture is decoded only when it is drawn, so a film that nobody looks at costs next to nothing.
//
//     co_await player->prepare("packs/story/story.mp4");
//     if (player->isPrepared()) player->play();
#pragma once

#include <memory>
#include <string>

#include "stage/paint/Painter.h"
#include "stage/scene/Component.h"
#include "stage/scene/Event.h"

namespace stage {

class Film;
class Soundtrack;

class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    // Opens a file of the content, or of the disk if the path begins with "/", while the frames go on. If it cannot be
    // played, the log tells why.
    Routine prepare(std::string path);
    bool isPrepared() const { return bool(film_); }

    void play(); // from where it stands
    void pause();
    void stop(); // back to the beginning
    bool isPlaying() const { return isPlaying_; }
    float time() const { return float(time_); } // seconds
    float length() const;
    float volume = 1;
    Event<> finished; // it holds its last picture

    void copied(const Component& original) override { volume = static_cast<const VideoPlayer&>(original).volume; }
    void frame() override;
    void deactivated() override { pause(); }
    void draw(Painter& painter, const Affine& place, Color tint) override;

private:
    std::unique_ptr<Film> film_;
    std::unique_ptr<Soundtrack> sound_;
    TextureRef texture_;
    double time_ = 0;
    bool isPlaying_ = false;
};

} // namespace stage
