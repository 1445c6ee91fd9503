// The vending machine and the shopping list beside it. They show and move; the game judges.
#pragma once

#include <string>
#include <vector>

#include "core/game/AnswerButton.h"
#include "core/game/Equation.h"
#include "core/game/Speech.h"

namespace abacoro::racefishshop::shopping {

class VendingMachine : public Component {
public:
    // Every slot gets another of the goods.
    void LoadItemContainer();
    int slotCount() const { return itemContentArea->childCount(); }
    const std::string& pictureIn(int slot) const;
    void wish(int slot); // what is to be bought next has a star behind it

    std::vector<AnswerButton*> keys() const { return answers_->allInChildren<AnswerButton>(); }
    // The parts of the question come one after the other, so many seconds apart.
    Routine setQuestionButtons(Equation question, float apart);
    void setAnswerButtons(const std::vector<int>& options);
    void clear();
    // "click", "right" or "wrong"
    static void light(AnswerButton& key, std::string_view state) { trigger(key.node().need("Button"), state); }

    // Shows the answer and rumbles; the item leaves its slot and comes to hang over the tray. 3.9 s.
    Routine fetch(int slot, int answer);
    // It falls into the tray. 0.5 s.
    Routine drop();
    // From the moment it leaves its slot until it is taken out of the tray.
    Node* item() const { return tray_->find("Item"); }

private:
    Node& goodsIn(int slot) const { return itemContentArea->child(slot).need("Image"); }
    Node& takeOut(int slot);

    Speech speech_{*this};
    Child<Node> itemContentArea{this, "itemContentArea"}, question_{this, "img_question"}, answers_{this, "Answers"},
        tray_{this, "dropAreaContainer"};
    Child<Text> txt_EquAnswer{this, "EquAnswer"};
};

class ShoppingList : public Component {
public:
    Routine open(std::vector<std::string> pictures);
    void wish(int entry);
    void tickOff(int entry);
    void close();

private:
    Speech speech_{*this};
    Child<Node> entries_{this, "Board/Entries"};
};

} // namespace abacoro::racefishshop::shopping
