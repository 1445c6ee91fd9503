// The words with which tests/fit.play finds out whether the texts of the current language fit their boxes, and whether
// what is made for grown-ups lies on its sheet:
//   measure                 every text of the top screen, the hidden ones too
//   measure-screens but …   the same for each screen that there is
//   put-up TEMPLATE         shows a template as if it were a screen
//   measure-in NODE ID…     these texts in turn in a box that code fills; a * in an id stands for anything
//   measure-codes · measure-stories    what the gate and the book of word problems put together
//   set-all-letters         sets every text with all its plural forms: a letter without a font is logged
//   close-all               back to the home screen at once
//   never-shown ID…         texts that stand on no screen
//   all-fit                 fails with all that was found, and with every text that has not been measured
#include <algorithm>
#include <filesystem>
#include <iomanip>
#include <map>
#include <set>
#include <sstream>

#include <pugixml.hpp>

#include "content/locale/LocalizationExtention.h"
#include "core/navigation/GameMode.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "modes/column/wordproblem/StoryBook.h"
#include "parents/gate/QuestionBoard.h"
#include "stage/base/Probe.h"
#include "stage/base/Reading.h"
#include "stage/device/Resources.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

constexpr float Readable = 16; // no text is made smaller than this to fit
constexpr float Slack = 1;
constexpr const char* Hub = "MainScreen";

std::map<std::string, std::string> faults; // by the text and its place
std::set<std::string> measured;

// The names of all texts that are translated.
const std::set<std::string>& ids() {
    static const std::set<std::string> all = [] {
        std::set<std::string> found;
        for (const std::string& file : Resources::list("", "Locales/strings-EN.xml"))
            for (const auto table = xmlFrom(Resources::read(file), file); const auto entry : table->document_element())
                if (entry.attribute("translatable").as_bool(true)) found.insert(entry.attribute("name").value());
        return found;
    }();
    return all;
}

std::vector<std::string> idsLike(const std::string& pattern) {
    const std::size_t star = pattern.find('*');
    if (star == pattern.npos) return {pattern};
    std::vector<std::string> found;
    for (const std::string& id : ids())
        if (id.starts_with(pattern.substr(0, star)) && id.ends_with(pattern.substr(star + 1))) found.push_back(id);
    return found;
}

// ---- one text

bool cutsAWord(const TextBlock& block) {
    if (block.isInLines() || block.lines().size() < 2) return false;
    TextStyle style = block.style();
    style.fits = false;
    style.size = block.shownSize();
    style.larger = 0;
    TextBlock narrow; // in which every word is as wide as it is
    narrow.setStyle(style);
    narrow.setBox({block.box().x + Slack, block.box().y});
    narrow.setText(block.text());
    return narrow.shownSize() < style.size;
}

// Where its lines are painted, and not only how large they are. Tall letters may reach out of a low box.
bool liesIn(const TextBlock& block) {
    const Vec2 half = block.box() / 2 + Vec2{Slack, Slack};
    const float letter = 0.5f * block.shownSize();
    return std::ranges::all_of(block.lines(), [&](const TextBlock::Line& line) {
        return line.left >= -half.x && line.left + line.width <= half.x && line.base >= -half.y &&
               line.base + letter <= half.y;
    });
}

// A box that grows with its text may push it off the screen.
bool leavesTheScreen(const Text& text) {
    if (text.node().getInParents<ScrollView>()) return false;
    const Rect box = text.node().canvasRect();
    const Vec2 screen = world().canvasSize();
    return box.w > screen.x + Slack || box.h > screen.y + Slack;
}

// What screens for grown-ups lie on: a child of the same parent as the text, or as one of its parents.
const Node* sheetUnder(const Node& part) {
    for (const Node* above = &part; above->parent(); above = above->parent())
        for (const Node& beside : above->parent()->children())
            if (const Picture* picture = beside.get<Picture>();
                picture && picture->image() == "Texture/GrownUps/sheet" && beside.isShown())
                return &beside;
    return nullptr;
}

// With the whole button that it stands on. One too many pushes the last row off. Titles and tabs may stand on the upper
// edge.
bool hangsOut(const Text& text) {
    const Node* sheet = text.node().getInParents<ScrollView>() ? nullptr : sheetUnder(text.node());
    if (!sheet) return false;
    const Button* button = text.node().getInParents<Button>();
    const Rect board = sheet->canvasRect().grown({Slack, Slack});
    const Rect box = (button ? button->node() : text.node()).canvasRect();
    const bool isAtTheTop = box.y + box.h > board.y + board.h;
    return !isAtTheTop && !(board.contains({box.x, box.y}) && board.contains({box.x + box.w, box.y}));
}

std::string faultOf(const Text& text) {
    const TextBlock& block = text.block();
    const float wanted = text.style.fits ? text.style.largest : text.style.size;
    if (text.plain().find_first_of("{}") != std::string::npos || text.plain().find("###") != std::string::npos ||
        text.plain().find("@@@") != std::string::npos)
        return "has a place that is not filled";
    if (cutsAWord(block)) return "has a word cut in two";
    if (block.needed().x > block.box().x + Slack) return "is too wide";
    if (block.lines().size() > 1 && block.needed().y > block.box().y + Slack) return "is too high";
    if (!liesIn(block)) return "does not lie in its box";
    if (block.shownSize() < std::min(Readable, wanted)) return "is too small to read";
    if (hangsOut(text)) return "hangs out of its sheet";
    return leavesTheScreen(text) ? "is larger than the screen" : "";
}

void measure(const Text& text, std::string id = {}) {
    if (text.plain().empty()) return;
    if (id.empty()) id = LocalizationExtention::GetTextID(text);
    if (id.empty()) id = LocaleManager::Instance().GetIDFromText(text.plain());
    measured.insert(id);
    const std::string fault = faultOf(text);
    if (fault.empty()) return;
    const TextBlock& block = text.block();
    std::ostringstream told;
    told << fault << " (size " << int(block.shownSize()) << ", box " << int(block.box().x) << " x "
         << int(block.box().y) << "): " << text.plain();
    faults[id + " in " + text.node().path()] = told.str();
}

// ---- screens

// Until all parts of a screen have come in.
void comeIn() {
    for (int frame = 0; frame < 20; ++frame) world().step(0.05f);
}

// Boxes that follow their texts, and lines that follow their boxes, take a frame each.
void settle() {
    for (int frame = 0; frame < 3; ++frame) world().step(0);
}

void measureShown(const Node& top) {
    for (const Text* text : top.allInChildren<Text>())
        if (text->node().isShown()) measure(*text);
}

void measureHidden(const Node& top) {
    std::vector<Ref<Node>> hidden;
    for (const LocaleText_Label* label : top.allInChildren<LocaleText_Label>())
        if (!label->node().isShown() && !label->txtID.empty()) hidden.emplace_back(&label->node());
    std::set<const Node*> seen;
    for (const Ref<Node>& node : hidden) {
        if (!node || seen.contains(node.get())) continue;
        std::vector<Ref<Node>> switched;
        for (Node* above = node.get(); above; above = above->parent())
            if (!above->isSwitchedOn()) switched.emplace_back(above);
        for (const Ref<Node>& above : switched) above->setActive(true);
        settle();
        for (const Ref<Node>& other : hidden)
            if (other && other->isShown() && seen.insert(other.get()).second) measure(other->need<Text>());
        for (const Ref<Node>& above : switched)
            if (above) above->setActive(false);
    }
}

Node& top() { return *StackManager::Instance().PeekScreen(); }

std::string measureTop(std::string_view = {}) {
    settle();
    const Node& all = top().name() == Hub ? world().canvas() : top();
    measureShown(all);
    measureHidden(all);
    return "";
}

std::string closeAll(std::string_view = {}) {
    StackManager& stack = StackManager::Instance();
    while (stack.PeekScreen() && stack.GetPeekScreenName() != Hub) stack.closeTop();
    GameUIController::Instance().EnableMainMenu();
    stack.EventFireForScreenChange();
    return "";
}

std::string measureScreens(std::string_view line) {
    const std::vector<std::string> leftOut = wordsOf(line);
    constexpr std::string_view Folder = "Templates/UIScreens";
    for (const std::filesystem::path file : Resources::list("", ".xml")) {
        if (!file.parent_path().string().ends_with(Folder) || file.stem() == Hub) continue;
        if (std::ranges::find(leftOut, file.stem().string()) != leftOut.end()) continue;
        if (Resources::read(file.string())->find('{') != std::string::npos) continue; // a part of others
        if (!StackManager::Instance().SpawnUIScreen(file.stem())) return file.string() + " does not open";
        if (!modeOfScreen(file.stem().string())) comeIn(); // a game would begin to ask
        measureTop();
        closeAll();
    }
    return "";
}

std::string putUp(std::string_view path) {
    Node* made = spawn(std::string(path), *top().parent());
    if (!made) return "there is no such template";
    StackManager::Instance().PushScreen(made);
    return "";
}

// ---- what code puts into a box

Text* boxAt(const std::string& path) {
    for (Text* text : (top().name() == Hub ? world().canvas() : top()).allInChildren<Text>())
        if (text->node().path().ends_with("/" + path)) return text;
    return nullptr;
}

// With "as FORM" behind the node, the text stands in place of the % of that form; "with VALUE" fills its place.
std::string measureIn(std::string_view line) {
    std::istringstream words{std::string(line)};
    std::string path, form = "%", value, second = "@@@";
    words >> std::quoted(path);
    settle();
    Text* text = boxAt(path);
    if (!text) return "there is no such text";
    for (std::string word; words >> std::quoted(word);) {
        if (word == "as" || word == "with" || word == "and") {
            words >> std::quoted(word == "as" ? form : word == "with" ? value : second);
            continue;
        }
        for (const std::string& id : idsLike(word)) {
            if (!ids().contains(id)) return "there is no text " + id;
            const std::string filling = ids().contains(value) ? LocalizationExtention::GetTextFromID(value) : value;
            const std::string filled = LocaleManager::Instance().GetFormattedTextFromID(id, {"###", filling});
            LocalizationExtention::setText(*text,
                                           TextFormation{"%", TextFormation{"@@@", second}.fill(filled)}.fill(form));
            if (text->node().isShown()) settle();
            measure(*text, id);
            measured.insert(value);
        }
    }
    return "";
}

std::string measureCodes(std::string_view) {
    auto& board = *top().getInChildren<parents::QuestionBoard>();
    const std::size_t length = parents::sampleQuestion(parents::Kind::Code).answer.size();
    for (char digit = '0'; digit <= '9'; ++digit) {
        board.show({.answer = std::string(length, digit)});
        settle();
        measureShown(board.node());
    }
    board.show(parents::sampleQuestion(parents::Kind::Addition));
    measureShown(board.node());
    for (const std::string& id : idsLike("txt_digit_*")) measured.insert(id);
    return "";
}

// Numbers of the most signs, in two plural groups; the first levels have less room, and small numbers.
std::string measureStories(std::string_view) {
    using namespace column::wordproblem;
    StoryBook& book = *top().getInChildren<StoryBook>();
    const Text& page = book.node().need<Text>("QuestionPanel/Words/questionText");
    for (const Operation& operation : {Addition, Subtraction})
        for (const std::string& id : idsLike(operation.sentences + std::string("*"))) {
            const auto tell = [&](const AnswerData& numbers, std::string_view things) {
                book.open(LocalizationExtention::GetTextFromID(id), numbers, things);
                measure(page, id);
            };
            tell({48, 28}, "");
            tell({44, 24}, "");
            if (id.ends_with("_1")) tell({5, 4}, operation.levelPictures[0]);
        }
    return "";
}

std::string setAllLetters(std::string_view) {
    TextBlock block;
    for (const std::string& id : ids()) {
        block.setText(LocalizationExtention::GetTextFromID(id));
        if (block.lines().empty()) return id + " has no letters";
    }
    return "";
}

// ---- the outcome

std::string neverShown(std::string_view line) {
    for (const std::string& id : wordsOf(line)) measured.insert(id);
    return "";
}

std::string allFit(std::string_view) {
    std::string found;
    for (const auto& [where, fault] : faults) found += "\n" + where + " " + fault;
    for (const std::string& id : ids())
        if (!measured.contains(id))
            found += "\n" + id + " has not been measured: a line `measure-in NODE " + id + "` is missing";
    return ids().empty() ? "there are no texts" : found;
}

const Probe words[]{{"measure", measureTop},
                    {"measure-screens", measureScreens},
                    {"measure-in", measureIn},
                    {"measure-codes", measureCodes},
                    {"measure-stories", measureStories},
                    {"set-all-letters", setAllLetters},
                    {"never-shown", neverShown},
                    {"all-fit", allFit},
                    {"close-all", closeAll},
                    {"put-up", putUp}};

} // namespace
} // namespace abacoro
