// Beside a <VideoPlayer/>: tells the whole app when its film has ended.
#pragma once

#include "base/Stage.h"
#include "stage/video/VideoPlayer.h"

namespace abacoro::outreach {

class VideoPlayController : public Component {
public:
    static inline Event<VideoPlayer&> OnVideoPlayCompleted;

protected:
    void started() override;

private:
    Child<VideoPlayer> player{this, ""};
};

} // namespace abacoro::outreach
