// Whatever templates and code name is there. A picture, clip, sound, text or child that does not exist fails here, long
// before a child finds the place where it is missing.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <ranges>
#include <regex>
#include <set>

#include "content/locale/LocalizationExtention.h"
#include "core/drag/ThingKinds.h"
#include "core/navigation/ModeCatalogue.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "data/ConstantData.h"
#include "stage/device/Resources.h"
#include "stage/figure/FigureData.h"
#include "stage/paint/Textures.h"
#include "stage/scene/Template.h"
#include "stage/sound/Sound.h"
#include "stage/widgets/Machine.h"
#include "unit/Logged.h"

namespace fs = std::filesystem;
using namespace abacoro;

namespace {

const std::string Voice = "englishsound_en"; // every line is spoken at least in English

const std::vector<std::string>& openAllPacks() {
    static std::vector<std::string> names;
    if (!names.empty() || !Resources::open()) return names;
    names = Resources::openBuiltPacks();
    for (const std::string& pack : names) sounds().open(pack);
    return names;
}

struct ContentTest : testing::Test {
    static void SetUpTestSuite() { openAllPacks(); }
    void TearDown() override { root.destroy(); }

    Node& root = world().canvas().addChild("ContentTest");
    LocaleManager& texts = root.add<LocaleManager>();
};

std::string withoutEnding(const std::string& file) { return file.substr(0, file.rfind('.')); }

// ---- templates

TEST_F(ContentTest, TemplatesNameOnlyWhatThereIs) {
    Node& workshop = root.addChild("workshop");
    workshop.setActive(false); // nothing made here comes to life
    int count = 0;
    for (const std::string& file : Resources::list("", ".xml")) {
        if (!std::regex_search(file, std::regex("(^|/)(Templates|Objects/Particles)/"))) continue;
        // What others have to fill in is seen where they use it.
        if (Resources::read(file)->find('{') != std::string::npos) continue;
        const Node* made = spawn(withoutEnding(file), workshop);
        if (made)
            for (const auto* keyboard : made->allInChildren<ExplicitKeyboardNavigation>()) keyboard->elements();
        EXPECT_TRUE(logged({})) << file;
        if (!made) continue;
        ++count;
        for (const Machine* machine : made->allInChildren<Machine>())
            for (const std::string& child : machine->missingChildren())
                ADD_FAILURE() << file << ": a machine moves \"" << child << "\", which is not there";
        for (const LocaleText_Label* label : made->allInChildren<LocaleText_Label>())
            EXPECT_TRUE(texts.GetTextFromID(label->txtID)) << file << ": there is no text \"" << label->txtID << "\"";
    }
    EXPECT_GT(count, 40);
}

// ---- names in the code

std::set<std::string> clipNames() {
    std::set<std::string> names;
    for (const std::string& file : Resources::list("Figures", ".figure")) {
        const auto figure = figureNamed(fs::path(file).stem().string());
        for (const FigureClip& clip : figure->clips()) names.insert(clip.name);
    }
    return names;
}

// The states of all machines, and the other words that they listen to.
std::set<std::string> triggers() {
    std::set<std::string> names;
    for (const std::string& file : Resources::list("Objects/Machines", ".xml")) {
        pugi::xml_document document;
        document.load_string(Resources::read(file)->c_str());
        for (const pugi::xml_node element : document.document_element()) {
            names.insert(element.attribute(std::string_view(element.name()) == "go" ? "on" : "name").value());
            const std::string condition = element.attribute("when").value();
            names.insert(condition.substr(0, condition.find('=')));
        }
    }
    return names;
}

bool isSound(const std::string& name) {
    const auto bringsIt = [&](const std::string& pack) { return sounds().findIn(pack, name) != nullptr; };
    // What only another language says does not count.
    const auto isForAll = [](const std::string& pack) { return !pack.starts_with("sound_"); };
    return bringsIt("") || std::ranges::any_of(openAllPacks() | std::views::filter(isForAll), bringsIt);
}
bool isClip(const std::string& name) {
    static const std::set<std::string> all = clipNames();
    return all.contains(name);
}
bool isTrigger(const std::string& name) {
    static const std::set<std::string> all = triggers();
    return all.contains(name);
}

// What is asked for by its name, and where the name stands: between the brackets of such a call.
const struct {
    const char* what;
    std::regex call;
    std::function<bool(const std::string&)> isThere;
} Asked[] = {
    {"clip or state",
     std::regex(
         R"(\b(play|playToEnd|playInTurn|react|AddItUpMode_LionAnimation)\(|co_await act\(|(\)|\b(?!machine|toggle)\w+)(->|\.)(set|queue)\()"),
     [](const std::string& name) { return isClip(name) || isTrigger(name); }},
    {"trigger", std::regex(R"(\btrigger\()"), isTrigger},
    {"sound", std::regex(R"(sounds\(\)\.find\(|\b(effect|PlayClip)\()"), isSound},
    {"spoken line",
     std::regex(R"(\b(say|praise|LoadAudioFromContentPack)\(|\.intro = |announcement\(\) const \{ return )"),
     [](const std::string& name) { return sounds().findIn(Voice, name) != nullptr; }},
    {"effect", std::regex(R"(\bSpawn\()"),
     [](const std::string& name) { return hasTemplate("Objects/Particles/" + name); }},
};

// Whole names in a piece of code: neither parts that are put together, nor what another call inside it asks for.
std::vector<std::string> literals(std::string_view code) {
    static const std::regex literal(R"re(([+(]\s*)?"([^"]*)"(\s*\+)?)re");
    std::vector<std::string> names;
    for (std::cregex_iterator it(code.begin(), code.end(), literal), end; it != end; ++it)
        if (const std::string name = (*it)[2];
            !(*it)[1].matched && !(*it)[3].matched && !name.empty() && !name.ends_with('/') && !name.ends_with('_'))
            names.push_back(name);
    return names;
}

struct Source {
    explicit Source(const fs::path& file) : name(file.filename()), folder(file.parent_path()) {
        std::ifstream stream(file);
        for (std::string line; std::getline(stream, line);) text += line.substr(0, line.find("//")) + "\n";
    }

    // From here to the end of these brackets, or of this part of a list or statement.
    std::string_view partAt(std::size_t from) const {
        std::size_t at = from;
        for (int depth = 0; at < text.size(); ++at) {
            if (text[at] == '"') at = std::min(text.find('"', at + 1), text.size() - 1);
            depth += (text[at] == '(' || text[at] == '{') - (text[at] == ')' || text[at] == '}');
            if (depth < 0 || (depth == 0 && (text[at] == ';' || text[at] == ','))) break;
        }
        return std::string_view(text).substr(from, at - from);
    }

    // The names in the constants and tables of this file that a piece of code speaks of.
    std::set<std::string> namesBehind(std::string_view code) const {
        static const std::regex word(R"("[^"]*"|[A-Za-z_]\w+)"), defined(R"((\[\])?(\s*=(?!=)| :|(?=\{)))");
        std::set<std::string> names, seen;
        std::vector<std::string_view> pieces{code};
        for (std::size_t i = 0; i < pieces.size(); ++i)
            for (std::cregex_iterator it(pieces[i].begin(), pieces[i].end(), word), end; it != end; ++it) {
                const std::string id = it->str();
                if (id.starts_with('"') || !seen.insert(id).second) continue;
                for (std::size_t at = 0; (at = text.find(id, at)) != std::string::npos; at += id.size()) {
                    std::cmatch match;
                    const char* const after = text.data() + at + id.size();
                    if (std::isalnum(text[at - 1]) || text[at - 1] == '_' ||
                        !std::regex_search(after, match, defined, std::regex_constants::match_continuous))
                        continue;
                    pieces.push_back(partAt(std::size_t(after - text.data() + match.length())));
                    // What is read from a template is asked for by the name of its attribute, which is no content.
                    if (pieces.back().find("(attributes, ") != std::string_view::npos) continue;
                    for (const std::string& name : literals(pieces.back())) names.insert(name);
                }
            }
        return names;
    }

    // The functions of this file that hand their first parameter on to one of the calls that ask by name.
    std::set<std::string> helpers() const {
        static const std::regex head(R"((\w+)\((?:const )?(?:std::string(?:_view)?&?|char\*) (\w+)[^;{]*\{)");
        std::set<std::string> names;
        for (std::sregex_iterator it(text.begin(), text.end(), head), end; it != end; ++it) {
            const std::size_t from = std::size_t(it->position() + it->length());
            const std::string body = text.substr(from, bodyEnd(from) - from);
            for (const auto& kind : Asked)
                for (std::sregex_iterator call(body.begin(), body.end(), kind.call); call != end; ++call)
                    if (partAt(from + std::size_t(call->position() + call->length())) == (*it)[2].str())
                        names.insert((*it)[1]);
        }
        return names;
    }
    std::size_t bodyEnd(std::size_t at) const {
        for (int depth = 1; at < text.size() && depth > 0; ++at) depth += (text[at] == '{') - (text[at] == '}');
        return at;
    }

    std::string name, folder, text = "\n";
};

std::vector<Source> sourcesOfTheApp() {
    std::vector<Source> all;
    for (const auto& file : fs::recursive_directory_iterator("src"))
        if (file.is_regular_file() && !file.path().string().starts_with("src/stage")) all.emplace_back(file.path());
    return all;
}

bool isAnything(const std::string& name) {
    return std::ranges::any_of(Asked, [&](const auto& kind) { return kind.isThere(name); });
}

// A feature's own helpers need no row in the table: they are found in the code of its folder.
TEST_F(ContentTest, HelpersAreGivenOnlyWhatThereIs) {
    const std::vector<Source> sources = sourcesOfTheApp();
    std::map<std::string, std::set<std::string>> helpers;
    for (const Source& source : sources) helpers[source.folder].merge(source.helpers());
    int count = 0;
    for (const Source& source : sources)
        for (const std::string& helper : helpers[source.folder]) {
            const std::regex call("\\b" + helper + "\\(");
            for (std::sregex_iterator it(source.text.begin(), source.text.end(), call), end; it != end; ++it)
                for (const std::string& name : literals(source.partAt(std::size_t(it->position() + it->length())))) {
                    ++count;
                    EXPECT_TRUE(isAnything(name))
                        << source.name << " gives " << helper << " \"" << name << "\", which is not there";
                }
        }
    EXPECT_GT(count, 20);
}

TEST_F(ContentTest, CodeNamesOnlyWhatThereIs) {
    int count = 0;
    const auto expect = [&](bool isThere, const Source& source, const char* what, const std::string& name) {
        ++count;
        EXPECT_TRUE(isThere) << source.name << " names the " << what << " \"" << name << "\", which is not there";
    };
    for (const Source& source : sourcesOfTheApp()) {
        for (const auto& [what, call, isThere] : Asked)
            for (std::sregex_iterator it(source.text.begin(), source.text.end(), call), end; it != end; ++it) {
                const std::string_view asked = source.partAt(std::size_t(it->position() + it->length()));
                for (const std::string& name : literals(asked)) expect(isThere(name), source, what, name);
                for (const std::string& name : source.namesBehind(asked)) expect(isAnything(name), source, what, name);
            }
        for (const std::string& name : literals(source.text)) {
            if (name.starts_with("Texture/")) expect(pictureSize(name).has_value(), source, "picture", name);
            if (name.starts_with("Templates/")) expect(hasTemplate(name), source, "template", name);
            if (name.starts_with("txt")) expect(texts.GetTextFromID(name).has_value(), source, "text", name);
        }
    }
    EXPECT_GT(count, 200);
}

// Names that code puts together from a number or another name.
TEST_F(ContentTest, EveryNumberAndEveryGameHasItsOwn) {
    std::vector<std::string> spoken{"+", "-", "=", "<", ">", "is=", "is<", "is>"};
    for (int number = 0; number <= 50; ++number) spoken.push_back(std::to_string(number));
    for (const std::string& what : spoken)
        EXPECT_TRUE(sounds().findIn(Voice, ConstantData::GetNumberToStringName(what))) << what;

    for (const ModeButton& mode : modeButtons()) {
        const std::string field(mode.field);
        EXPECT_TRUE(pictureSize("Texture/Hub/Modes/" + field)) << field;
        EXPECT_TRUE(mode.keepsHidden || texts.GetTextFromID("txt_Game_" + field)) << field;
    }
}

TEST_F(ContentTest, GrownUpsAreToldHowManyGamesThereAre) {
    const auto games = std::ranges::count(modeButtons(), false, &ModeButton::keepsHidden);
    int count = 0;
    for (const std::string& file : Resources::list("Locales", ".xml")) {
        pugi::xml_document document;
        document.load_string(Resources::read(file)->c_str());
        for (const char* name : {"txt_Facts_Games", "txt_Welcome_Games"}) {
            const std::string text = document.document_element().find_child_by_attribute("name", name).child_value();
            if (text.empty()) continue;
            ++count;
            EXPECT_TRUE(std::regex_search(text, std::regex("(^|\\D)" + std::to_string(games) + "(\\D|$)")))
                << file << ": there are " << games << " games, not as " << name << " says: " << text;
        }
    }
    EXPECT_GT(count, 2);
}

TEST_F(ContentTest, EverythingToCountIsDrawnAndNamed) {
    for (ThingPair pair; pair.index < ThingPair::Count; ++pair.index)
        EXPECT_TRUE(pictureSize(pair.picture(0)) && pictureSize(pair.picture(1)) && sounds().findIn(Voice, pair.name()))
            << pair.name();
    for (int count = 1; count <= MostThings; ++count)
        for (ThingKind kind{count}; kind.variant <= ThingKind::Variants; ++kind.variant)
            EXPECT_TRUE(pictureSize(kind.picture()) && sounds().findIn(Voice, kind.name()) &&
                        texts.GetTextFromID(kind.textId()))
                << kind.name();
}

// Clips whose names are put together or stand in tables. Each feature has a list of lines such as "Tovik: Idle".
TEST_F(ContentTest, FiguresCanDoWhatGamesAskFor) {
    int count = 0;
    for (const auto& file : fs::directory_iterator("tests/clips")) {
        std::ifstream lines(file.path());
        for (std::string name, clip; std::getline(lines >> std::ws, name, ':') && std::getline(lines >> std::ws, clip);
             ++count) {
            const auto figure = figureNamed(name);
            EXPECT_TRUE(figure && figure->clip(clip)) << file.path() << ": " << name << ": " << clip;
        }
    }
    EXPECT_GT(count, 100);
}

} // namespace
