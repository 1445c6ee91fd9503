#include "modes/racefishshop/shopping/VendingMachine.h"

#include "base/Chance.h"
#include "base/Lists.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleTexts.h"
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Picture.h"

namespace abacoro::racefishshop::shopping {
namespace {

const ComponentType<VendingMachine> machineType{"VendingMachine"};
const ComponentType<ShoppingList> listType{"ShoppingList"};

constexpr int KindsOfGoods = 24;
constexpr float InSlot = 1.1f, Taken = 1.35f; // of an item's size

// All in seconds.
constexpr float Grows = 0.5f, RumblesAfter = 0.2f, Rumbles = 2, Leaves = 0.5f, Hovers = 0.2f, Glides = 1, Falls = 0.5f;
constexpr float EntriesApart = 0.1f, TickComes = 0.3f;

} // namespace

// ---- the goods

void VendingMachine::LoadItemContainer() {
    const std::vector<int> kinds = shuffled(numbersBetween(1, KindsOfGoods));
    for (int slot = 0; slot < slotCount(); ++slot) {
        Node& goods = goodsIn(slot);
        goods.need<Picture>().setImage("Texture/Shopping/Goods/" + std::to_string(kinds.at(std::size_t(slot))));
        growIn(goods, Grows).ease(Ease::InQuint);
    }
    speech_.effect("ObjectPopSound", Grows);
}

const std::string& VendingMachine::pictureIn(int slot) const { return goodsIn(slot).need<Picture>().image(); }

void VendingMachine::wish(int slot) { itemContentArea->child(slot).need("Wanted").setActive(true); }

Routine VendingMachine::fetch(int slot, int answer) {
    ArabicLanguageController::showNumber(*txt_EquAnswer, answer);
    punchScale(txt_EquAnswer->node(), {0.3f, 0.3f}, 0.4f, 3, 0.3f);
    co_await seconds(RumblesAfter);
    speech_.effect("Machine_ON");
    trigger(node(), "shake");
    punchTurn(goodsIn(slot), 24, Rumbles);
    co_await seconds(Rumbles);
    trigger(node(), "Idle");
    Node& taken = takeOut(slot);
    scaleTo(taken, Taken, Leaves).ease(Ease::InQuint);
    moveTo(taken, itemContentArea->local() - tray_->local(), Leaves).ease(Ease::Linear);
    co_await seconds(Leaves + Hovers);
    scaleTo(taken, 1, Glides).ease(Ease::InQuad);
    co_await moveXTo(taken, 0, Glides).ease(Ease::Linear);
}

Node& VendingMachine::takeOut(int slot) {
    spawn("Templates/Shopping/Item", *tray_);
    Node& taken = tray_->need("Item");
    taken.need<Picture>("Image").setImage(pictureIn(slot));
    taken.setPosition(goodsIn(slot).position());
    taken.setScale(InSlot);
    trigger(taken, "Fetched");
    goodsIn(slot).setActive(false);
    itemContentArea->child(slot).need("Wanted").setActive(false);
    ParticleSpawner::Instance().Spawn("Shopping/changeQue", itemContentArea->child(slot));
    return taken;
}

Routine VendingMachine::drop() {
    const Ref<Node> falling = item();
    speech_.effect("Food_Ready_Down");
    co_await moveYTo(*falling, 0, Falls).ease(Ease::OutBounce);
    trigger(*falling, "Idle");
}

// ---- the question

Routine VendingMachine::setQuestionButtons(Equation question, float apart) {
    std::vector<std::string> parts = question.tokens();
    parts.back() = "?";
    const std::vector<Text*> texts = question_->allInChildren<Text>();
    for (Text* text : texts) text->setText("");
    txt_EquAnswer->setText("");
    speech_.effect("ObjectPopSound");
    for (std::size_t part = 0; part < parts.size(); ++part) {
        if (apart > 0) co_await seconds(apart);
        Text& text = *texts.at(part);
        ParticleSpawner::Instance().Spawn("Shopping/changeQue", text.node());
        if (parts[part] == "?")
            questionMarkUpdater::show(text);
        else
            ArabicLanguageController::showNumber(text, parts[part]);
    }
}

void VendingMachine::setAnswerButtons(const std::vector<int>& options) {
    std::size_t next = 0;
    for (AnswerButton* key : keys()) {
        key->show(options.at(next++));
        key->node().setName("Answer_" + std::to_string(key->value()));
        key->enter();
    }
}

void VendingMachine::clear() {
    for (AnswerButton* key : keys()) light(*key, "empty");
    for (Text* text : question_->allInChildren<Text>()) text->setText("");
    txt_EquAnswer->setText("");
}

// ---- the list

Routine ShoppingList::open(std::vector<std::string> pictures) {
    trigger(node(), "Open");
    speech_.effect("SlideSound");
    for (int entry = 0; entry < entries_->childCount(); ++entry) {
        Node& icon = entries_->child(entry).need("img_icon");
        icon.need<Picture>().setImage(pictures.at(std::size_t(entry)));
        scaleTo(icon, 1, Grows).ease(Ease::InQuint);
        co_await seconds(EntriesApart);
    }
}

void ShoppingList::wish(int entry) { entries_->child(entry).need("Wanted").setActive(true); }

void ShoppingList::tickOff(int entry) {
    entries_->child(entry).need("Wanted").setActive(false);
    fadeTo(entries_->child(entry).need("img_icon"), 0.5f, TickComes);
    scaleTo(entries_->child(entry).need("checkmark"), 1, TickComes).ease(Ease::InBounce);
}

void ShoppingList::close() {
    trigger(node(), "Close");
    speech_.effect("SlideSound");
}

} // namespace abacoro::racefishshop::shopping
