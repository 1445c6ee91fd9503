// "share WhatsApp" shares the app's own picture, "print" prints it.
#include "core/sharing/NativeShareController.h"
#include "stage/base/Probe.h"

namespace abacoro {
namespace {

const Probe share{"share", [](std::string_view app) {
                      NativeShareController::Instance().onNativeShare(std::string(app));
                      return std::string();
                  }};
const Probe print{"print", [](std::string_view screenType) {
                      NativeShareController::Instance().PrintButtonClicked("Landscape", std::string(screenType), "");
                      return std::string();
                  }};

} // namespace
} // namespace abacoro
