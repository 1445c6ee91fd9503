// The till with its display, its dish for the money and its drawer; and the stacks in the wallet.
#pragma once

#include <string>
#include <vector>

#include "core/game/Speech.h"
#include "stage/text/Text.h"

namespace abacoro::racefishshop::shopping {

// Notes or coins of one value. The top one can be taken, and there is always another.
class MoneyStack : public Component {
public:
    void read(const Attributes& attributes) override;
    int value() const { return value_; }
    bool isOfCoins() const { return value_ == 1; }
    Node& top() const { return *top_; }
    void putUpAnother();

protected:
    void started() override;

private:
    int value_ = 0;
    Ref<Node> top_;
    Child<Node> pattern_{this, "Piece"};
};

class Till : public Component {
public:
    bool isUnder(const Node& money) const { return dropZone_->canvasRect().contains(money.position()); }
    Node& dish() const { return *dish_; }

    // Numbers and signs in the order of reading.
    void SetCostText(const std::vector<std::string>& parts);
    // The bill makes room for what has been paid. 1.5 s.
    Routine beginCounting();
    void take(Node& money, bool isCoin, int paid);
    bool HasMinOneNote() const { return notes_->childCount() > 0; }

    // It makes room for the card reader, which would not quite cover it, and comes back while that leaves.
    void leave();
    void comeBack();

    void showTick();
    // The money hops from the dish into the drawer. 3 s.
    Routine putMoneyAway();
    // Takes as long.
    Routine printReceipt();

private:
    void showPaid(int paid);
    void hopIntoDrawer(Node& money);

    Speech speech_{*this};
    Child<Text> cost_{this, "Display/Cost"}, paid_{this, "Display/Cash/Paid"};
    Child<Node> display_{this, "Display"}, cash_{this, "Display/Cash"}, yes_{this, "Yes"}, dish_{this, "Dish"},
        notes_{this, "Notes"}, coins_{this, "Coins"}, drawer_{this, "Drawer"}, receipt_{this, "Printer/Receipt"},
        dropZone_{this, "MoneyDropZone"};
};

} // namespace abacoro::racefishshop::shopping
