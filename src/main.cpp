// Abacoro in a window. The only option is --fact NAME=VALUE, any number of times: it sets a fact of the device that
// Device.h lists, such as unlock=on. A link may come first.
#include <csignal>
#include <cstdlib>
#include <span>
#include <string_view>

#include <unistd.h>

#include "base/App.h"
#include "stage/Window.h"
#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/device/Links.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"

namespace {

bool takeOptions(std::span<char*> words) {
    for (std::size_t i = 0; i < words.size(); i += 2) {
        const std::string_view option = words[i], fact = i + 1 < words.size() ? words[i + 1] : "";
        const std::size_t sign = fact.find('=');
        if (option == "--fact" && sign != fact.npos &&
            stage::Device::setFact(fact.substr(0, sign), fact.substr(sign + 1)))
            continue;
        stage::log(std::string(option) + " " + std::string(fact) + ": the app knows only --fact NAME=VALUE");
        return false;
    }
    return true;
}

} // namespace

int main(int count, char** words) {
    using namespace stage;
    ::unsetenv("GLIBC_TUNABLES"); // what ./play says of memory is not meant for the browser that a link opens
    try {
        const bool hasLink = count > 1 && std::string_view(words[1]).find("://") != std::string_view::npos;
        if (!takeOptions(std::span(words, std::size_t(count)).subspan(hasLink ? 2 : 1))) return 2;
        if (hasLink && Links::passOn(words[1])) return 0;
        if (!Storage::open()) return Links::passOn("") ? 0 : 1; // it runs already
        if (!Resources::open()) return 1;
        if (hasLink) Links::arrive(words[1]);
        Links::listen();
        Window window("Abacoro", "Texture/UI/app_icon");
        abacoro::startApp();
        window.run();
        Storage::close();
        // All is stored: a sound server that hangs keeps nobody waiting.
        std::signal(SIGALRM, [](int) { std::_Exit(0); });
        ::alarm(1);
    } catch (const std::exception& error) {
        log(error.what());
        return 1;
    }
}
