// Owns the film that tells the app's story, and the link to the maker's video channel. The film comes in a content
// pack; where that cannot be had, it is fetched from the maker's file server into the app's own folder.
//
//     if (OurStoryDownloadController::Instance().isOffered()) … OurStoryDownloadController::Instance().watch();
#pragma once

#include <string>

#include "base/Singleton.h"
#include "stage/scene/Event.h"

namespace abacoro {

class OurStoryDownloadController : public Singleton<OurStoryDownloadController> {
public:
    // The device plays films, and this one is here or can be fetched. If not, no button leads to it.
    bool isOffered() const;
    // Opens the screen "OurStory_Video", or tells that the film needs the network (false). From anywhere but the
    // grown-ups' panel a child may be watching, and sharing asks the gate first.
    bool watch();
    // Opens the video channel after a moment. The caller has passed the gate.
    void getYoutubeLink();

    bool isVideoDownloadAtPath() const { return !qneducation.empty() || isVideoDownloadAtPathForShare(); }
    bool isVideoDownloadAtPathForShare() const; // what is inside a pack cannot be shared
    // For a VideoPlayer: the clip in the pack, else the fetched file.
    const std::string& source() const { return qneducation.empty() ? videopath : qneducation; }
    // That source has turned out not to play. It counts as missing from here on, so that it is fetched anew.
    void refuse();

    // Nothing happens while the film is here or on its way. Without a file server the pack is asked for once more.
    void DownloadVideoFromServer();
    bool isVideoCurrentDownload = false;
    static inline Event<float> OnVideoDownloadProcess; // 0 to 1
    static inline Event<bool> OnVideoDownloadCompleted;

protected:
    void started() override;

private:
    void takeClip();
    Routine fetchAtStart();
    Routine fetchPack();
    Routine fetchFile(std::string from);
    Routine download();

    std::string videopath, qneducation;
    float progress_ = 0;
    bool isClipRefused_ = false;
};

} // namespace abacoro
