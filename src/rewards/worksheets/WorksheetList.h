// What the popup and the panel's tab do alike with the worksheets in them: a tap shows a sheet large, after fetching it
// if need be. Each brings its own click, and its own way to the page with more worksheets.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro::rewards {

class WorksheetList : public Component {
public:
    void choose(int id);

    static constexpr const char *ZoomScreen = "worksheetZoomPopup", *LeaveScreen = "PintrestConformationPopup";
    // On the web; empty if there is none, and then nothing leads there.
    static std::string pageUrl();
    static void openPage(); // in the pin board's own app, where there is one

protected:
    void activated() override;

    virtual void click() = 0;
    // A download that was asked for here has failed. Its arrow is back in any case.
    virtual void failed() {}

private:
    void followLanguage();
    void downloaded(int id, bool ok);
    bool hasAsked_ = false;
};

} // namespace abacoro::rewards
