// Whatever templates and code name is there. A picture, clip, sound, text or child that does not exist fails here, long
// before a child finds the place where it is missing.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

#include "content/locale/LocalizationExtention.h"
#include "core/navigation/KeyboardNavigation.h"
#include "data/ConstantData.h"
#include "hub/ModeCatalogue.h"
#include "stage/base/Log.h"
#include "stage/device/Resources.h"
#include "stage/figure/FigureData.h"
#include "stage/paint/Textures.h"
#include "stage/scene/Template.h"
#include "stage/sound/Sound.h"
#include "stage/widgets/Machine.h"

namespace fs = std::filesystem;
using namespace abacoro;
using namespace abacoro::hub;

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
        const int before = logCount();
        const Node* made = spawn(withoutEnding(file), workshop);
        if (made)
            for (const auto* keyboard : made->allInChildren<ExplicitKeyboardNavigation>()) keyboard->elements();
        EXPECT_EQ(logCount(), before) << file << ", the last fault: " << lastLog();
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
        for (const pugi::xml_node element : document.document_element())
            names.insert(element.attribute(std::string_view(element.name()) == "go" ? "on" : "name").value());
    }
    return names;
}

bool isSound(const std::string& name) {
    const auto bringsIt = [&](const ModeButton& game) { return sounds().findIn(game.pack, name) != nullptr; };
    return sounds().findIn("", name) || sounds().findIn(Voice, name) || std::ranges::any_of(modeButtons(), bringsIt);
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
    std::string name, text = "\n";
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

    std::vector<std::string> pictures;
    for (int number = 2; number <= 20; ++number) pictures.push_back("Texture/MatchObject/21/" + std::to_string(number));
    for (int kind = 1; kind <= 20; ++kind)
        for (const char* group : {"", "_1"})
            pictures.push_back("Texture/GamePlay/MinMax/" + std::to_string(kind) + group);
    for (const ModeButton& mode : modeButtons()) pictures.push_back("Texture/Hub/Modes/" + std::string(mode.field));
    for (const std::string& picture : pictures) EXPECT_TRUE(pictureSize(picture)) << picture;
}

// The clips that games ask for, those of coming games too: the names are agreed with all who draw and write for them.
TEST_F(ContentTest, FiguresCanDoWhatGamesAskFor) {
    const std::pair<const char*, std::string> rows[] = {
        {"Tovik",
         "Idle|Idle_EB|Idle_New|Saying_No|Saying_No_1|Saying_No_2|Clapping|Dance_Step|Happy_Jumping|"
         "Blowing_Whistle|Showing_Alphabets|Thinking|Magic_1|Magic_2|Dance_Reverse|Dance_Pose|Dance_Loop|"
         "Dance_Loop_EB|Screen_Exit|Screen_Entry|Running_Animation|Fan_On_Head_All|Skateboard_1|Skateboard_2|"
         "Skateboard_3|Tk_Good_Luck|C_Saying_Yes|Front_W_S_Hi|Swing|Swing_EB|Swing_Hi|M_M_Hi|M_M_B_1|M_M_B_2|"
         "M_M_B_3|M_M_B_4|New_Intro/Tk_Intro_N1|New_Intro/Tk_Intro_N2|"
         "Word_Problem/Wrong/Tk_N_Round and round it goes 03|Word_Problem/Wrong/Tk_N_Table Jingle_01|"
         "Word_Problem/Think/Tk_N_Thinking|Word_Problem/Vocal/Tk_N_Help_me_solve_this_puzzle|"
         "Word_Problem/Vocal/Tk_N_Solve_It_Point|Word_Problem/Correct/Tk_N_Best|"
         "Word_Problem/Correct/Tk_N_Dance_Closed Hands_P|Word_Problem/Correct/Tk_N_Dance_Closed Hands|"
         "Word_Problem/Correct/Tk_N_Dance_Closed Hands_R|Word_Problem/Correct/Tk_N_Dance_Front hand_P|"
         "Word_Problem/Correct/Tk_N_Dance_Front hand|Word_Problem/Correct/Tk_N_Dance_Front hand_R|"
         "Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T_P|Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T|"
         "Word_Problem/Transition/Tk_N_Fun_Walk_N_Loop_T_R|Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02_P|"
         "Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02|Word_Problem/Transition/Tk_N_Wheels_On_The_Bus_02_R|"
         "Carry_Forward_Addition/Tk_N_Yes_Yes_Yes|Carry_Forward_Addition/Tk_N_Great_adding|"
         "Carry_Forward_Addition/Tk_N_Add_ones_first_then_add|Carry_Forward_Addition/Tk_N_Find_the_answer|"
         "Subtraction_with_Borrow/Tk_N_Lets_learn_to_subtract|Object_Puzzle/Tk_N_Help_me_solve_this_puzzle|"
         "Bubble/Tk_N_Bubble|Bubble/Tk_N_Look_Bubble_Going_Up|Bubble/Tk_N_Lets make the Number|"
         "Bubble/Tk_N_Look_Hexa_Wow|Bubble/Tk_N_Look_Up_Numbers|Shoping_math/Tk_N_Look_Cake_Think|"
         "Sudoku/Tk_N_Solve_the_Puzzle|Number_Sum/Tk_N_Balance_the_equation|Addition_Pyramyd/Tk_N_Add_the_bottom|"
         "1_Digit_Easy/Tk_N_Help_Me_Solve|UFO/Tk_Thumbs_Up|UFO/Tk_Yeah_1|UFO/Tk_Yeah_2|UFO/Tk_Fill_In_The_Spaces|"
         "UFO/Tk_Fill_In_The|Intro/Idle|Intro/Idle_EB|Intro/Blowing_Whistle|"
         "Intro/Hey friend check out my teeth I brush|Intro/How about we both jump together|Intro/Tk_EEE|"
         "Intro/Tk_Lets_Jump|Intro/Tk_Jump_Jump_Jump_Kangaroo_P|Intro/Tk_Jump_Jump_Jump_Kangaroo_Loop|"
         "Intro/Tk_Jump_Jump_Jump_Kangaroo_R|Intro/Tk_Lets_Meet_My_Friends|Intro/Tk_Say_Hello_Family|"
         "Intro/Tk_Look_Bubble|Intro/Tk_Woow_Pop_Bubble|Intro/Tk_Woow_Pop_Bubble_Idle|Intro/Tk_Peekaboo|"
         "Intro/Tk_Release_Balloon|Intro/Tk_Release_Balloon_Laugh|Intro/Tk_Surprise|Intro/Loading/Tk_Ball_Jump|"
         "Intro/Loading/Tk_Football|Intro/Loading/Tk_Mud_Jump_Dirt|Intro/Loading/Tk_Pogo_Stick_Jump|"
         "Intro/Tovik_Room_Touch/Tk_Wondering|Intro/Tovik_Room_Touch/Touch_Tummy1"},
        {"Mirel",
         "Enter_With_Board|See_Board_Entry|See_Board_Idle|See_Board_Idle_2|See_Board_Go|Jump_Fly|Dance_P|Dance|"
         "Dance_EB|Dance_R|Lion_Passing|Sticker_Board|Sketboard_Loop|Throw_Confetti|Sketboard_Kick|Entry|Jump|"
         "Intro|New_Intro/Mx_Intro_N1|New_Intro/Mx_Intro_N2"},
        {"Gorvo", "Idle|Front_Hi|New_Intro/G1_Intro_N1|New_Intro/G1_Intro_N2"},
        {"Tansa", "Idle|Front_Hi|New_Intro/Ta_Intro_N1|New_Intro/Ta_Intro_N2"},
    };
    for (const auto& [name, clips] : rows) {
        const auto figure = figureNamed(name);
        ASSERT_TRUE(figure) << name;
        std::istringstream names(clips);
        for (std::string clip; std::getline(names, clip, '|');) EXPECT_TRUE(figure->clip(clip)) << name << ": " << clip;
    }
}

} // namespace
