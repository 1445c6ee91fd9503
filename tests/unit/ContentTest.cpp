// Whatever templates and code name is there. A picture, clip, sound, text or child that does not exist fails here, long
// before a child finds the place where it is missing.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "content/LocalizationExtention.h"
#include "core/ConstantData.h"
#include "hub/ModeCatalogue.h"
#include "stage/FigureData.h"
#include "stage/Log.h"
#include "stage/Machine.h"
#include "stage/Resources.h"
#include "stage/Sound.h"
#include "stage/Template.h"
#include "stage/Textures.h"

namespace fs = std::filesystem;
using namespace abacoro;

namespace {

const std::string Voice = "englishsound_en"; // every line is spoken at least in English

struct ContentTest : testing::Test {
    static void SetUpTestSuite() {
        ASSERT_TRUE(Resources::open());
        for (const auto& file : fs::directory_iterator(Resources::folder() + "/../packs"))
            if (file.path().extension() == ".pack") {
                ASSERT_TRUE(Resources::openPack(file.path().stem(), file.path()));
                sounds().open(file.path().stem().string());
            }
        sounds().find("ClapSound"); // the app's own clips are learned with the first question
    }
};

std::string withoutEnding(const std::string& file) { return file.substr(0, file.rfind('.')); }

// ---- templates

TEST_F(ContentTest, TemplatesNameOnlyWhatThereIs) {
    Node& workshop = world().canvas().addChild("workshop");
    workshop.setActive(false); // nothing made here comes to life
    const LocaleManager& texts = LocaleManager::Instance();
    int count = 0;
    for (const std::string& file : Resources::list("", ".xml")) {
        if (!std::regex_search(file, std::regex("(^|/)(Templates|Objects/Particles)/"))) continue;
        // What others have to fill in is seen where they use it.
        if (Resources::read(file)->find('{') != std::string::npos) continue;
        const int before = logCount();
        const Node* made = spawn(withoutEnding(file), workshop);
        EXPECT_EQ(logCount(), before) << file << " has " << logCount() - before << " faults; the last: " << lastLog();
        if (!made) continue;
        ++count;
        for (const Machine* machine : made->allInChildren<Machine>())
            for (const std::string& child : machine->missingChildren())
                ADD_FAILURE() << file << ": a machine moves \"" << child << "\", which is not there";
        for (const LocaleText_Label* label : made->allInChildren<LocaleText_Label>())
            EXPECT_TRUE(texts.GetTextFromID(label->txtID)) << file << ": there is no text \"" << label->txtID << "\"";
    }
    EXPECT_GT(count, 40);
    workshop.destroy();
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
        for (const pugi::xml_node element : document.document_element())
            names.insert(element.attribute(std::string_view(element.name()) == "go" ? "on" : "name").value());
    }
    return names;
}

bool isSound(const std::string& name) { return sounds().findIn("", name) || sounds().findIn(Voice, name); }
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
         R"(\b(play|react|actOn|AddItUpMode_LionAnimation)\(|co_await act\(|(\)|\b(?!machine)\w+)(->|\.)(set|queue)\()"),
     [](const std::string& name) { return isClip(name) || isTrigger(name); }},
    {"trigger", std::regex(R"(\btrigger\()"), isTrigger},
    {"sound", std::regex(R"(sounds\(\)\.find\(|\b(effect|PlayClip)\()"), isSound},
    {"spoken line", std::regex(R"(\b(say|LoadAudioFromContentPack)\(|\.intro = |announcement\(\) const \{ return )"),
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
    explicit Source(const fs::path& file) : name(file.filename()) {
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
        static const std::regex word(R"([A-Za-z_]\w+)"), defined(R"((\[\])?(\s*=(?!=)| :|(?=\{)))");
        std::set<std::string> names, seen;
        std::vector<std::string_view> pieces{code};
        for (std::size_t i = 0; i < pieces.size(); ++i)
            for (std::cregex_iterator it(pieces[i].begin(), pieces[i].end(), word), end; it != end; ++it) {
                const std::string id = it->str();
                if (!seen.insert(id).second) continue;
                for (std::size_t at = 0; (at = text.find(id, at)) != std::string::npos; at += id.size()) {
                    std::cmatch match;
                    const char* const after = text.data() + at + id.size();
                    if (std::isalnum(text[at - 1]) || text[at - 1] == '_' ||
                        !std::regex_search(after, match, defined, std::regex_constants::match_continuous))
                        continue;
                    pieces.push_back(partAt(std::size_t(after - text.data() + match.length())));
                    for (const std::string& name : literals(pieces.back())) names.insert(name);
                }
            }
        return names;
    }
    std::string name, text;
};

TEST_F(ContentTest, CodeNamesOnlyWhatThereIs) {
    int count = 0;
    const auto expect = [&](bool isThere, const Source& source, const char* what, const std::string& name) {
        ++count;
        EXPECT_TRUE(isThere) << source.name << " names the " << what << " \"" << name << "\", which is not there";
    };
    const auto isAnything = [](const std::string& name) {
        return std::ranges::any_of(Asked, [&](const auto& kind) { return kind.isThere(name); });
    };
    for (const auto& file : fs::recursive_directory_iterator("src")) {
        if (!file.is_regular_file() || file.path().string().starts_with("src/stage")) continue;
        const Source source(file.path());
        for (const auto& [what, call, isThere] : Asked)
            for (std::sregex_iterator it(source.text.begin(), source.text.end(), call), end; it != end; ++it) {
                const std::string_view asked = source.partAt(std::size_t(it->position() + it->length()));
                for (const std::string& name : literals(asked)) expect(isThere(name), source, what, name);
                for (const std::string& name : source.namesBehind(asked)) expect(isAnything(name), source, what, name);
            }
        for (const std::string& name : literals(source.text)) {
            if (name.starts_with("Texture/")) expect(pictureSize(name).has_value(), source, "picture", name);
            if (name.starts_with("Templates/")) expect(hasTemplate(name), source, "template", name);
            if (name.starts_with("txt"))
                expect(LocaleManager::Instance().GetTextFromID(name).has_value(), source, "text", name);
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

    std::vector<std::string> pictures;
    for (int number = 2; number <= 20; ++number) pictures.push_back("Texture/MatchObject/21/" + std::to_string(number));
    for (int kind = 1; kind <= 20; ++kind)
        for (const char* group : {"", "_1"})
            pictures.push_back("Texture/GamePlay/MinMax/" + std::to_string(kind) + group);
    for (const ModeButton& mode : modeButtons()) pictures.push_back("Texture/Hub/Modes/" + std::string(mode.field));
    for (const std::string& picture : pictures) EXPECT_TRUE(pictureSize(picture)) << picture;
}

} // namespace
