// The delivery service behind the content packs: tells which are on the device and fetches the others.
//
// A pack is one archive, "<name>.pack". Those that the build made stand beside the app's content and count as stored on
// the device, unless the device fact "packs" says otherwise: "remote" makes that folder a far place from which packs
// have to be fetched, an https:// address is a real one. What was fetched stays in the app's data folder, until
// another version of the app (the device fact "version") fetches its own.
//
// Whoever asks for something keeps the request, steps it once a frame, and drops it to cancel. The device fact
// "delivery" brings the troubles about:
//   ok          everything arrives as fast as it can
//   3           it takes so many seconds
//   unknown     the service does not know the pack's size
//   silent      the service never answers
//   stuck       a fetch begins and gets no further
//   error       a fetch breaks off half-way
//   dying       a fetch stops half-way, and nobody says so
// Without a network every request fails, and on mobile data ("wifi" is off) a fetch waits for permission.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace stage {

class Delivery {
public:
    // Where the archive of a pack lies; empty if it has to be fetched.
    static std::string stored(const std::string& pack);
    // The same for a pack that is a part of the app itself and never fetched.
    static std::string shipped(const std::string& pack);
    // Whether there is such a pack at all, as far as one can tell without asking the web.
    static bool offers(const std::string& pack);
    // Whether an archive is, to the byte, the pack of that name that was built with this app: a stranger's pictures and
    // sounds could end the app, or worse. One that stands beside the app's content is a part of it.
    static bool isAsBuilt(const std::string& pack, const std::string& archive);
    // Removes a fetched archive that turned out to be broken.
    static void discard(const std::string& pack);
};

// A file on its way. Nothing stands under the target's name before the whole file does.
class Transfer;

// Asks how large a pack is, so that one can say so before it is fetched. Step it until its state is no longer Asked.
class PackSize {
public:
    explicit PackSize(const std::string& pack);
    ~PackSize();
    void step();
    enum class State { Asked, Known, Failed } state = State::Asked;
    std::int64_t bytes = 0;

private:
    std::unique_ptr<Transfer> transfer_;
};

// Brings one pack onto the device. Step it until it is Stored or has Failed; on mobile data it waits for permission.
class PackFetch {
public:
    explicit PackFetch(const std::string& pack);
    ~PackFetch();
    void step(float seconds);
    enum class State { Pending, WaitingForWifi, Retrieving, Stored, Failed } state = State::Pending;
    float progress = 0; // 0 to 1
    std::string error;
    // Whoever pays has said yes.
    void useMobileData() { mobileData_ = true; }

private:
    void fail(std::string why);
    std::string pack_;
    std::unique_ptr<Transfer> transfer_;
    float elapsed_ = 0;
    bool mobileData_ = false;
};

// Asks whoever holds the device whether mobile data may be used. The desktop has no such question and says yes; the
// fact "consent" can answer no, or nothing (the question was closed).
class MobileDataQuestion {
public:
    MobileDataQuestion();
    void step(float seconds);
    enum class Answer { Open, Yes, No } answer = Answer::Open;

private:
    float elapsed_ = 0;
};

} // namespace stage
