#include "modes/learning/EquationGame.h"

#include "stage/base/Log.h"

namespace abacoro::learning {
namespace {

constexpr EquationKind kinds[] = {
    {.modeName = "Adding Fun",
     .sign = '+',
     .largestNumber = 20,
     .waitForNext = 1,
     .game = {.screenName = "AddLearningMode",
              .panel = "Templates/GamePlay/Add_Learning/MainPanel",
              .counterKey = "AddLearningCompletionCount",
              .helpKey = "AddlearnigHelp",
              .certificate = 3,
              .intro = "Let's Practice Addition"}},
    {.modeName = "Subtracting Fun",
     .sign = '-',
     .largestNumber = 20,
     .waitForNext = 2,
     .game = {.screenName = "SubLearning_GamePlay",
              .panel = "Templates/GamePlay/Sub_Learning/SubLearning_MainPanel",
              .counterKey = "SubLearningNumberCompletionCount",
              .helpKey = "SubLearningHelp",
              .certificate = 7,
              .intro = "Let's Practice Subtraction",
              .hintEvery = 7,
              .hintAfterDrop = 7}},
    {.modeName = "Adding Quiz",
     .sign = '+',
     .largestNumber = 50,
     .waitForNext = 1,
     .game = {.screenName = "AddExam_GamePlay",
              .panel = "Templates/GamePlay/Add_Exam/AddExam_MainPanel",
              .counterKey = "AddExamNumberCompletionCount",
              .helpKey = "AdditionExamHelp",
              .certificate = 4,
              .intro = "Find the answer",
              .hintEvery = 7,
              .hintAfterDrop = 7,
              .asksForAdult = true}},
    {.modeName = "Subtracting Quiz",
     .sign = '-',
     .largestNumber = 50,
     .waitForNext = 1,
     .game = {.screenName = "SubExam_GamePlay",
              .panel = "Templates/GamePlay/Sub_Exam/SubExam_MainPanel",
              .counterKey = "SubExamNumberCompletionCount",
              .helpKey = "SubtractionExamHelp",
              .certificate = 8,
              .intro = "Find the answer",
              .hintEvery = 7,
              .hintAfterDrop = 7}},
    {.modeName = "Adding Puzzle",
     .sign = '+',
     .largestNumber = 50,
     .waitForNext = 1,
     .game = {.screenName = "AdditionPuzzle",
              .panel = "Templates/GamePlay/AdditionPuzzle/BackGround",
              .panelX = 40,
              .counterKey = "AdditionPuzzleCompletionCount",
              .helpKey = "AddPuzzleHelp",
              .certificate = 2,
              .intro = "Solve the puzzle",
              .blockAfterDrop = 0.35f,
              .countsPieces = true}},
    {.modeName = "Subtracting Puzzle",
     .sign = '-',
     .largestNumber = 50,
     .waitForNext = 2,
     .game = {.screenName = "SubtractionPuzzle_GamePlay",
              .panel = "Templates/GamePlay/Subtraction_Puzzle/SubtractionPuzzle_Panel",
              .panelX = 40,
              .counterKey = "SubPuzzleNumberCompletionCount",
              .helpKey = "SubPuzzle",
              .certificate = 6,
              .intro = "Solve the puzzle",
              .hintEvery = 7,
              .hintAfterDrop = 7,
              .blockAfterDrop = 0.35f}},
};

GameMode mode(int index) { return Game::mode({.place = index, .screenName = kinds[index].game.screenName}); }
const Registered<GameMode> addingFun{mode(0)}, subtractingFun{mode(1)}, addingQuiz{mode(2)}, subtractingQuiz{mode(3)},
    addingPuzzle{mode(4)}, subtractingPuzzle{mode(5)};

} // namespace

const EquationKind& EquationKind::of(std::string_view modeName) {
    for (const EquationKind& kind : kinds)
        if (kind.modeName == modeName) return kind;
    log("There is no drag game \"" + std::string(modeName) + "\"");
    return kinds[0];
}

} // namespace abacoro::learning
