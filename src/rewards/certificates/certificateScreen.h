// The album's page of certificates: a card for each, those that are earned first. A card opens the full view, or
// fetches the picture, or shares and prints; the last three ask a grown-up once on each visit of the page.
//
//     <use template="Templates/Certificates/Screen-Certificates"/>
#pragma once

#include "base/Stage.h"
#include "rewards/certificates/Ways.h"
#include "stage/scene/Event.h"

namespace abacoro::rewards {

class certificateScreen : public Component {
public:
    // The cards "Certificate_1" …, in the order in which they are seen. Those of the quizzes may be hidden.
    Child<Node> certificateContainer{this, "List/Content"};
    // A download has begun or ended, and the cards have other buttons now.
    Event<> buttonsChanged;

    void onClick(const Pointer& pointer) override;

protected:
    void created() override;
    void activated() override;
    void started() override;
    void deactivated() override;

private:
    Node& card(int number) const;
    void setUp(int number);
    void show(int number);
    void showAll();

    void onZoomButtonClick(int number);
    void onSendButtonClick(int number, WayOut way);
    void onDownloadButtonClick(int number);
    void startDownloadCertificate(int number);
    void follow(int number);
    void DisplayDownloadingProgress();
    void OnCertificateBundleDownloadCompletedEvent(bool ok);

    int downloading_ = 0, failed_ = 0; // the numbers of cards
};

} // namespace abacoro::rewards
