// Abacoro in a window.
#include "core/App.h"
#include "stage/Log.h"
#include "stage/Resources.h"
#include "stage/Storage.h"
#include "stage/Window.h"

int main(int, char**) {
    using namespace stage;
    try {
        if (!Storage::open() || !Resources::open()) return 1;
        Window window("Abacoro", "Texture/UI/app_icon");
        abacoro::startApp();
        window.run();
        Storage::close();
    } catch (const std::exception& error) {
        log(error.what());
        return 1;
    }
}
