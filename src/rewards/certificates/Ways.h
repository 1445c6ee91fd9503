// The ways between the certificates' screens, and from them onto paper.
#pragma once

#include <functional>

#include "core/navigation/grownups/GrownUpGate.h"

namespace abacoro::rewards {

constexpr const char* CertificateView = "CertificateZoomPopup";
constexpr const char* AlbumScreen = "StickerScreen";

void openCertificate(int number);
int chosenCertificate(); // the one that the view shows
void openAlbumAtCertificates();

// A certificate leaves the app only with a name on it, and only where the device allows it.
bool mayShareCertificates();
bool mayPrintCertificates();

enum class WayOut { Share, Print };
// A fresh face without the marks of its name field, so the page is the same whichever screen asks for it.
void sendCertificate(int number, WayOut way);

// Acts at once if a grown-up has passed the gate on this visit; else when one has, unless `asker` has gone by then.
// The target is `certificate` or `certificateFullScreen`.
void withGrownUp(Component& asker, Target target, std::function<void()> act);
void forgetGrownUp(); // the visit is over

} // namespace abacoro::rewards
