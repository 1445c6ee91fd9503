// Asks for a rating in the store: by the store's own sheet, by the app's screen "RateForGame" where that sheet is not
// to be shown (India), or by opening the store page. Once it has asked, it never does so again by itself.
//
// Whoever thinks the moment good calls `want` and DisplayReviewConditions. Nothing is asked while the app has no store
// page. To the robot's returning user it is over: a play that wants it begins with
// `--key IsReviewFlowCompleted=0`, and sees the sheet as `called review`.
#pragma once

#include "base/Singleton.h"

namespace abacoro {

class NativeReview_Manager : public Singleton<NativeReview_Manager> {
public:
    // The device allows ratings and there is a store page. Else no button and no prompt leads to one.
    static bool isOffered();
    static void want();
    static bool isWanted(); // until the store's sheet has been shown
    static bool IsReviewFlowCompleted();
    // Opens the store page, which ends all asking. Only for callers behind the gate.
    static void OpenRateUS();

    // Gets the store's sheet ready.
    void RequestReviewFlow();
    // From a button: the store page. Else, if a rating is wanted, the sheet. A later call replaces a waiting one.
    void DisplayReviewConditions(float delay, bool isFromButtonClick = false);
    // The first share or print brings the panel's prompt for stars nearer.
    static void CheckForShareorther();

    bool isRequestSuccess = false; // the sheet is ready; never where the device has none

protected:
    void created() override;

private:
    Routine ShowNativeReview(float delay, bool isFromButtonClick);
    Routine LaunchReviewFlow();
};

} // namespace abacoro
