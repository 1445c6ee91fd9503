// A row of tabs, each of which shows one page and hides the others:
//
//     <node name="Tabs" size="776 92">
//       <Arrangement gap="8 0"/><TabRow/>
//       <use template="Templates/GrownUps/Tab" name="Btn_Apps" page="AppsContent" text="txt_Apps" icon="Texture/…"/>
//
// A page is found by its name anywhere below the row's parent. A tab whose page only leads to empty addresses hides
// itself. For a tab without a page its screen shows something itself when it is chosen. Unless the screen has chosen
// before it starts, the row begins on the first tab that is shown.
//
// Tabs that change their page at once, without the bounce, look different on each screen and are a few lines there: the
// album, the report card, the worksheets, the choice of games, and the bar over the settings.
#pragma once

#include <string>

#include "base/Stage.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/widgets/Layout.h"

namespace abacoro {

class TabRow : public Component {
public:
    Node& tab(std::string_view name) const { return node().need(name); }
    void choose(Node& tab); // at once and silently
    Node* chosen() const { return chosen_.get(); }
    bool openTabAnswers = true; // a tap on it chooses it anew
    Click click = grownUpClick;
    Event<Node&> OnChosen; // with the tab, when its page is shown

    // Clicks and bounces as a tab does, then acts; for the screen's close button, too. Nothing while another bounces.
    void press(Node& button, std::function<void()> then);
    bool AllowInput = true;

protected:
    void created() override;
    void started() override;
    void frame() override;

private:
    Node* pageOf(const Node& tab) const;

    Child<Arrangement> row_{this, ""};
    Ref<Node> chosen_;
};

} // namespace abacoro
