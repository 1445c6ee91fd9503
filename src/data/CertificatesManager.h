// The thirteen certificates: what each asks for, and how far the child who plays now has come.
//
// Games report every finished level. Of a new certificate its child is told twice: by the game before its next level,
// and by the home screen, which shows where it is kept. The first waits in the child's document, whoever plays
// meanwhile; the second ends with the app.
#pragma once

#include <random>
#include <string>

#include "base/Singleton.h"

namespace abacoro {

// One certificate, and what it takes to earn it.
struct Certificates {
    int id;
    const char* contentPackName; // of its picture
    int maxCount;                // finished levels
};

// Where a child is told of a new certificate. Who has been told at home need not be told in a game.
enum class News { InGame, AtHome };

inline constexpr const char* LastCertificate = "lastUnlockCertificateIndex"; // the child's newest one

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

    // The certificate of which the child is to be told next, or 0. Whoever tells it takes the news.
    int newsFor(News place) const;
    int takeNews(News place);

    // Whether the child has got one since the album was last opened at them.
    static bool hasUnseen();
    static void noteSeen();
    static constexpr int Count = 13;
    static const Certificates* definitionOf(int id); // null for an id that is none

protected:
    void activated() override;

private:
    const unsigned run_ = std::random_device()() | 1; // of the app; never 0
};

} // namespace abacoro
