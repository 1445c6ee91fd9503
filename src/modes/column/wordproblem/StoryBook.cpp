#include "modes/column/wordproblem/StoryBook.h"

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocalizationExtention.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/Speech.h"
#include "modes/column/wordproblem/Typesetting.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::column::wordproblem {
namespace {

const ComponentType<StoryBook> type{"StoryBook"};

constexpr float LargestLetters = 39, LargestArabic = 42;       // its letters are lower
constexpr float SmallestLetters = 22, SmallestCharacters = 30; // Chinese and Japanese have finer strokes

std::string marked(int number) {
    return "<size=42><color=#0069FF>" + ArabicLanguageController::inChosenDigits(number) + "</color></size>";
}

} // namespace

void StoryBook::read(const Attributes& attributes) {
    for (const pugi::xml_node element : attributes.element().children("object")) {
        const Attributes row(element, attributes.file());
        objectDatabaseList.push_back({row.text("key"), row.text("template"), row.text("sound"), row.text("thing")});
    }
}

std::vector<std::string> StoryBook::keys() const {
    std::vector<std::string> keys;
    for (const ObjectData& object : objectDatabaseList) keys.push_back(object.key);
    return keys;
}

void StoryBook::bring(const std::string& key) {
    if (currentObjectInstance) currentObjectInstance->destroy();
    const auto object = std::ranges::find(objectDatabaseList, key, &ObjectData::key);
    if (object == objectDatabaseList.end()) return;
    currentObject = *object;
    currentObjectInstance = spawn(currentObject.objectTemplate, *window_);
    trigger(node(), "Entry");
    trigger(*ObjectsParent, "Entry");
    Speech(*this).effect("ItemEntrySound");
    ParticleSpawner::Instance().Spawn("WordProblem/Item_Appear", *ObjectsParent);
}

void StoryBook::open(const std::string& story, const AnswerData& question, std::string_view levelPicture) {
    showThings(levelPicture);
    write(filled(story, question, currentLocale().plurals, marked));
    trigger(*page_, "Entry");
    Speech(*this).effect("EntryTextPopup");
}

void StoryBook::write(const std::string& story) {
    TextStyle& style = questionText->style;
    style.largest = ArabicLanguageController::IsArabicLanguage ? LargestArabic : LargestLetters;
    style.smallest = currentLocale().script == Locale::Script::Characters ? SmallestCharacters : SmallestLetters;
    const SetStory set = typeset(story, style, questionText->node().rect().size(), currentLocale().numbers);
    style.size = set.size;
    LocalizationExtention::setText(*questionText, set.text);
    // Arabic letters have their true widths only now that they are joined.
    const auto isTooWide = [this] { return questionText->block().needed().x > questionText->block().box().x; };
    while (style.size > style.smallest && isTooWide()) --style.size;
}

// The words make room for them.
void StoryBook::showThings(std::string_view levelPicture) {
    for (const Ref<Node>& level : childrenOf(*things_)) level->setActive(level->name() == levelPicture);
    for (Picture* picture : things_->allInChildren<Picture>())
        if (picture->node().name() == "Thing") picture->setImage(currentObject.thing);
    questionText->node().setSize({0, levelPicture.empty() ? 0 : -things_->size().y});
}

float StoryBook::act() {
    if (!currentObjectInstance) return 0;
    float length = lengthOf(sounds().find(currentObject.objectSound));
    for (Machine* part : currentObjectInstance->allInChildren<Machine>()) {
        part->trigger("Action");
        length = std::max(length, part->length());
    }
    Speech(*this).effect(currentObject.objectSound);
    ParticleSpawner::Instance().Spawn("toy_select", *ObjectsParent);
    return length;
}

void StoryBook::putAway() {
    trigger(node(), "Exit");
    trigger(*ObjectsParent, "Exit");
    trigger(*page_, "Exit");
    Speech(*this).effect("WordProblem_BookCloses");
}

} // namespace abacoro::column::wordproblem
