// The rules of the word problems: which numbers a level asks for, which answers are offered, whose story comes next,
// and what the device remembers of it.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace abacoro::column::wordproblem {

// All that tells the two games apart.
struct Operation {
    bool subtracts;
    const char* sentences; // how the names of its texts begin
    const char* levelKey;  // of the device
    const char* usedKey;   // of the device
    const char* helpKey;   // of the child
    const char* leftOut;   // the object that has no stories for it
    std::array<const char*, 2> levelPictures;
};
inline constexpr Operation Addition{false,
                                    "Add_",
                                    "WordProblemAdditionModeLevelCount",
                                    "WordProblemUsedObjects",
                                    "WordProblemAdditionModeHelp",
                                    "",
                                    {"Level_1_Object", "Level_2_Object"}};
inline constexpr Operation Subtraction{true,
                                       "Sub_",
                                       "WordProblemSubtractionModeLevelCount",
                                       "WordProblemUsedObjectsSubtraction",
                                       "WordProblemSubtractionModeHelp",
                                       "leopard",
                                       {"Level_1_Object_Sub", "Level_2_Object_Sub"}};

// ---- levels

inline constexpr int LastLevel = 16;  // it repeats for ever
inline constexpr int FirstLevels = 2; // their numbers and objects are always the same

// The level at which a visit begins. The store is one ahead at once, so who leaves does not meet it again.
int enterLevel(const Operation& operation);
// The level after this one.
int stepLevel(const Operation& operation, int level);

// ---- numbers

// Neither number is below 2, so stories speak of both in the plural.
struct AnswerData {
    int firstNumber = 0, secondNumber = 0, correctAnswer = 0;
};
// `range` is the child's setting, such as "1-10"; only the higher levels follow it.
AnswerData GenerateAnswerForLevel(const Operation& operation, int level, std::string_view range);

// Three different numbers, the right one at any place.
using Offer = std::array<int, 3>;
Offer offerFor(const Operation& operation, const AnswerData& question);

// ---- objects

// Every object has its turn before any comes again, across visits and restarts.
class ObjectCycle {
public:
    ObjectCycle(const Operation& operation, std::vector<std::string> keys);
    std::string GetNextObject(int level);
    int left() const { return int(available_.size()); }

private:
    void refill();

    const Operation& operation_;
    std::vector<std::string> keys_, available_;
};

// ---- sentences

// A story has the places "###" and "@@@" for its two numbers.
std::string filled(std::string story, const AnswerData& question, std::string_view plurals,
                   std::string (*written)(int));
// The voice lines that tell it, in order: its words around the numbers, and the numbers.
std::vector<std::string> linesOf(std::string_view story, const AnswerData& question);
// Those that only name the sum in it, such as "five minus two".
std::vector<std::string> linesOfSum(const Operation& operation, const AnswerData& question);

} // namespace abacoro::column::wordproblem
