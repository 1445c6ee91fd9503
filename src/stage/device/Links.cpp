#include "stage/device/Links.h"

#include <cstdlib>
#include <cstring>
#include <deque>

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include "stage/base/Log.h"

namespace stage {
namespace {

constexpr std::size_t LongestLink = 2048;

std::deque<std::string> waiting;
int listener = -1;
bool called = false;

// In the folder that the desktop keeps for one user's running programs; nothing if there is none.
std::optional<sockaddr_un> letterbox() {
    const char* const folder = std::getenv("XDG_RUNTIME_DIR");
    if (!folder) return {};
    const std::string path = std::string(folder) + "/abacoro.links";
    sockaddr_un address{.sun_family = AF_UNIX};
    if (path.size() >= sizeof address.sun_path) return {};
    path.copy(address.sun_path, path.size());
    return address;
}

int openSocket() { return ::socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }

void receive() {
    char link[LongestLink];
    for (ssize_t size; listener >= 0 && (size = ::recv(listener, link, sizeof link, 0)) >= 0; called = true)
        if (size > 0) Links::arrive({link, std::size_t(size)});
}

} // namespace

void Links::arrive(std::string link) { waiting.push_back(std::move(link)); }

std::optional<std::string> Links::take() {
    receive();
    if (waiting.empty()) return {};
    std::string oldest = std::move(waiting.front());
    waiting.pop_front();
    return oldest;
}

void Links::listen() {
    const auto address = letterbox();
    if (!address || listener >= 0) return;
    ::unlink(address->sun_path); // of an earlier run
    listener = openSocket();
    if (::bind(listener, reinterpret_cast<const sockaddr*>(&*address), sizeof *address) != 0)
        log(std::string(address->sun_path) + " takes no links: " + std::strerror(errno));
}

bool Links::passOn(const std::string& link) {
    const auto address = letterbox();
    if (!address) return false;
    const int sender = openSocket();
    const bool sent = ::sendto(sender, link.data(), link.size(), 0, reinterpret_cast<const sockaddr*>(&*address),
                               sizeof *address) >= 0;
    ::close(sender);
    return sent;
}

bool Links::wasCalled() {
    receive();
    return std::exchange(called, false);
}

} // namespace stage
