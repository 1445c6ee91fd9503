// The thirteen certificates: what each asks for, and how far the child who plays now has come.
//
// Games report every finished level. What completes a certificate sets device keys that wait for the notices: the game
// shows one before its next level, the home screen another.
#pragma once

#include <string>

#include "base/Singleton.h"

namespace abacoro {

// One certificate, and what it takes to earn it.
struct Certificates {
    int id;
    const char* contentPackName; // of its picture
    int maxCount;                // finished levels
};

// Device keys that completing a certificate sets.
inline constexpr const char* GameNoticeDue = "isCertificateUnlockPopupShow";
inline constexpr const char* HubNoticeDue = "isCertificateUnlockMaskPopupShow";
inline constexpr const char* LastCertificate = "lastUnlockCertificateIndex";

// Counts for the child who plays now, and answers questions about that child only.
class CertificatesManager : public Singleton<CertificatesManager> {
public:
    // One more finished level. Once a certificate is complete nothing changes any more.
    void updateCertificateStauts(int certificateID);

    // About the child who plays now.
    bool isCertificateUnlock(int id) const;
    std::string CertificateUnlockDate(int id) const; // "March/2026"; the month is a text id, too
    std::string getCertificateCompleteCount(int id) const;
    bool HasCertificateChildNameEntered() const;

    static constexpr int Count = 13;
    static const Certificates* definitionOf(int id); // null for an id that is none

protected:
    void activated() override;
    void deactivated() override;
};

} // namespace abacoro
