// How the six drag games differ, and what the rest of the app knows of them.
#include "modes/learning/DragGame.h"
#include "stage/base/Log.h"

namespace abacoro::learning {
namespace {

constexpr DragGameKind kinds[] = {
    {.screenName = "AddLearningMode",
     .modeName = "Adding Fun",
     .sign = '+',
     .panel = "Templates/GamePlay/Add_Learning/MainPanel",
     .panelX = 0,
     .counterKey = "AddLearningCompletionCount",
     .helpKey = "AddlearnigHelp",
     .certificate = 3,
     .intro = "Let's Practice Addition",
     .largestNumber = 20,
     .hintEvery = 0,
     .waitForNext = 1,
     .countsPieces = false},
    {.screenName = "SubLearning_GamePlay",
     .modeName = "Subtracting Fun",
     .sign = '-',
     .panel = "Templates/GamePlay/Sub_Learning/SubLearning_MainPanel",
     .panelX = 0,
     .counterKey = "SubLearningNumberCompletionCount",
     .helpKey = "SubLearningHelp",
     .certificate = 7,
     .intro = "Let's Practice Subtraction",
     .largestNumber = 20,
     .hintEvery = 7,
     .waitForNext = 2,
     .countsPieces = false},
    {.screenName = "AddExam_GamePlay",
     .modeName = "Adding Quiz",
     .sign = '+',
     .panel = "Templates/GamePlay/Add_Exam/AddExam_MainPanel",
     .panelX = 0,
     .counterKey = "AddExamNumberCompletionCount",
     .helpKey = "AdditionExamHelp",
     .certificate = 4,
     .intro = "Find the answer",
     .largestNumber = 50,
     .hintEvery = 7,
     .waitForNext = 1,
     .countsPieces = false},
    {.screenName = "SubExam_GamePlay",
     .modeName = "Subtracting Quiz",
     .sign = '-',
     .panel = "Templates/GamePlay/Sub_Exam/SubExam_MainPanel",
     .panelX = 0,
     .counterKey = "SubExamNumberCompletionCount",
     .helpKey = "SubtractionExamHelp",
     .certificate = 8,
     .intro = "Find the answer",
     .largestNumber = 50,
     .hintEvery = 7,
     .waitForNext = 1,
     .countsPieces = false},
    {.screenName = "AdditionPuzzle",
     .modeName = "Adding Puzzle",
     .sign = '+',
     .panel = "Templates/GamePlay/AdditionPuzzle/BackGround",
     .panelX = 40,
     .counterKey = "AdditionPuzzleCompletionCount",
     .helpKey = "AddPuzzleHelp",
     .certificate = 2,
     .intro = "Solve the puzzle",
     .largestNumber = 50,
     .hintEvery = 0,
     .waitForNext = 1,
     .countsPieces = true},
    {.screenName = "SubtractionPuzzle_GamePlay",
     .modeName = "Subtracting Puzzle",
     .sign = '-',
     .panel = "Templates/GamePlay/Subtraction_Puzzle/SubtractionPuzzle_Panel",
     .panelX = 40,
     .counterKey = "SubPuzzleNumberCompletionCount",
     .helpKey = "SubPuzzle",
     .certificate = 6,
     .intro = "Solve the puzzle",
     .largestNumber = 50,
     .hintEvery = 7,
     .waitForNext = 2,
     .countsPieces = false},
};

GameMode mode(int index) { return Game::mode({.place = index, .screenName = kinds[index].screenName}); }
const Registered<GameMode> addingFun{mode(0)}, subtractingFun{mode(1)}, addingQuiz{mode(2)}, subtractingQuiz{mode(3)},
    addingPuzzle{mode(4)}, subtractingPuzzle{mode(5)};

} // namespace

const DragGameKind& DragGameKind::of(std::string_view modeName) {
    for (const DragGameKind& kind : kinds)
        if (kind.modeName == modeName) return kind;
    log("There is no drag game \"" + std::string(modeName) + "\"");
    return kinds[0];
}

} // namespace abacoro::learning
