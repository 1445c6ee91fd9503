#include "hub/ModeCatalogue.h"

#include <algorithm>

namespace abacoro::hub {
namespace {

using enum ModeName;
using enum ModeButton::Opening;

constexpr std::string_view LevelPopup = "AddSubPracticePopUp", RangePopup = "PuzzleObjectModeSelectRangePopUp";

constexpr ModeButton Buttons[] = {
    // ---- addition, from counting to columns
    {.field = "MatchMode",
     .group = AdditionModes,
     .visibleKey = "isMatchModeVisible",
     .screen = "MatchObject_GamePlay"},
    {.field = "AddLearningMode",
     .group = AdditionModes,
     .visibleKey = "isAddLearningModeVisible",
     .screen = "AddLearningMode"},
    {.field = "AddPuzzleMode",
     .group = AdditionModes,
     .visibleKey = "isAddPuzzleModeVisible",
     .screen = "AdditionPuzzle"},
    {.field = "MinMaxMode", .group = AdditionModes, .visibleKey = "isMinMaxModeVisible", .screen = "MinMax_Gameplay"},
    {.field = "AddPractice",
     .group = AdditionModes,
     .visibleKey = "isAddPracticeModeVisible",
     .screen = "PracticeGamePlayMode",
     .opening = AfterChoice,
     .choice = LevelPopup,
     .delay = 0.5f},
    {.field = "AdditionPyramidMode",
     .group = AdditionModes,
     .visibleKey = "isAdditionPyramidModeVisible",
     .screen = "AdditionPyramidMode_GamePlay",
     .opening = FromPack,
     .pack = "mode_wordproblem",
     .badgeKey = "isAdditionPyramidModeOpen",
     .hidesLeaf = true},
    {.field = "WordProblemAdditionMode",
     .group = AdditionModes,
     .visibleKey = "isWordProblemAdditionModeVisible",
     .screen = "WordProblemAdditionMode_GamePlay",
     .opening = FromPack,
     .pack = "mode_wordproblem",
     .badgeKey = "isWordProblemAdditionModeOpen",
     .hidesLeaf = true},
    {.field = "CompareAdditionMode",
     .group = AdditionModes,
     .visibleKey = "isCompareAdditionModeVisible",
     .screen = "CompareAdditionMode_GamePlay",
     .opening = FromPack,
     .choice = RangePopup,
     .delay = 0.5f,
     .pack = "mode_compareaddition",
     .badgeKey = "isCompareAdditionModeOpen",
     .hidesLeaf = true},
    {.field = "DoubleDigitAdd",
     .group = AdditionModes,
     .visibleKey = "isDoubleDigitAddModeVisible",
     .screen = "DoubleDigitGamePlayMode",
     .opening = AfterChoice,
     .choice = LevelPopup,
     .delay = 0.5f,
     .badgeKey = "isAddOpen",
     .clearsBadge = false},
    {.field = "CarryForwardAdditionMode",
     .group = AdditionModes,
     .visibleKey = "isCarryForwardAdditionModeVisible",
     .screen = "CarryForwardAdditionMode_GamePlay",
     .opening = FromPack,
     .pack = "mode_wordproblem",
     .badgeKey = "isCarryForwardAdditionModeOpen",
     .hidesLeaf = true},
    {.field = "AddExamMode",
     .group = AdditionModes,
     .visibleKey = "isAddExamModeVisible",
     .screen = "AddExam_GamePlay",
     .keepsHidden = true},

    // ---- subtraction, the same way
    {.field = "SubLearningMode",
     .group = SubstractionModes,
     .visibleKey = "isSubLearningModeVisible",
     .screen = "SubLearning_GamePlay",
     .wait = 0.9f},
    {.field = "SubPuzzleMode",
     .group = SubstractionModes,
     .visibleKey = "isSubPuzzleModeVisible",
     .screen = "SubtractionPuzzle_GamePlay"},
    {.field = "SubPractice",
     .group = SubstractionModes,
     .visibleKey = "isSubPracticeModeVisible",
     .screen = "PracticeGamePlayMode",
     .opening = AfterChoice,
     .choice = LevelPopup,
     .delay = 0.5f,
     .subtracts = true},
    {.field = "WordProblemsSubtractionMode",
     .group = SubstractionModes,
     .visibleKey = "isWordProblemsSubtractionModeVisible",
     .screen = "WordProblemAdditionMode_GamePlay",
     .opening = FromPack,
     .subtracts = true,
     .pack = "mode_wordproblem",
     .badgeKey = "isWordProblemsSubtractionModeOpen",
     .hidesLeaf = true},
    {.field = "DoubleDigitSub",
     .group = SubstractionModes,
     .visibleKey = "isDoubleDigitSubModeVisible",
     .screen = "DoubleDigitGamePlayMode",
     .opening = AfterChoice,
     .choice = LevelPopup,
     .delay = 0.5f,
     .subtracts = true,
     .badgeKey = "isSubOpen",
     .clearsBadge = false},
    {.field = "SubtractionUsingBorrowMode",
     .group = SubstractionModes,
     .visibleKey = "isSubtractionUsingBorrowModeVisible",
     .screen = "SubtractionUsingBorrowMode_GamePlay",
     .opening = FromPack,
     .pack = "mode_wordproblem",
     .badgeKey = "isSubtractionUsingBorrowModeOpen",
     .hidesLeaf = true},
    {.field = "SubExamMode",
     .group = SubstractionModes,
     .visibleKey = "isSubExamModeVisible",
     .screen = "SubExam_GamePlay",
     .keepsHidden = true},

    // ---- fun, the liveliest first
    {.field = "Fishing",
     .group = FunMode,
     .visibleKey = "isFishingModeVisible",
     .screen = "FishingMode_GamePlay",
     .opening = Slow,
     .pack = "mode_fishing",
     .alertKey = "isDolphinUpdatedopen",
     .hidesLeaf = true},
    {.field = "FunCarMode",
     .group = FunMode,
     .visibleKey = "isFunCarModeVisible",
     .screen = "CarMode_GamePlay",
     .opening = Slow,
     .pack = "mode_carmode",
     .alertKey = "isCarModeopen",
     .music = false,
     .hubMusic = false,
     .hidesLeaf = true},
    {.field = "VenderMachine",
     .group = FunMode,
     .visibleKey = "isVendingMachineModeVisible",
     .screen = "VendingMachine_GamePlay",
     .opening = Slow,
     .alertKey = "isBilingModeOpened",
     .hidesLeaf = true},
    {.field = "FunSnowMode",
     .group = FunMode,
     .visibleKey = "isFunSnowModeVisible",
     .screen = "FunSnowMode_GamePlay",
     .opening = Slow,
     .pack = "mode_funsnow",
     .badgeKey = "isFunSnowModeOpenUpdate",
     .clearsBadge = false,
     .hidesLeaf = true},
    {.field = "AddSubUFOMode",
     .group = FunMode,
     .visibleKey = "isAddSubUFOModeVisible",
     .screen = "AddSubUFOMode_GamePlay",
     .pack = "mode_addsubufomode",
     .badgeKey = "isAddSubUFOModeOpen",
     .event = "addsubufomode",
     .music = false,
     .hidesLeaf = true},
    {.field = "PuzzleObjectMode",
     .group = FunMode,
     .visibleKey = "isPuzzleObjectModeVisible",
     .screen = "PuzzleObjectMode_GamePlay",
     .opening = AfterChoice,
     .choice = RangePopup,
     .delay = 0.5f,
     .subtracts = true,
     .badgeKey = "isPuzzleModeOpen"},
    {.field = "BalanceEquationMode",
     .group = FunMode,
     .visibleKey = "isBalanceEquationModeVisible",
     .screen = "BalanceEquationMode_GamePlay",
     .opening = FromPack,
     .pack = "mode_wordproblem",
     .badgeKey = "isBalanceEquationModeOpen",
     .hidesLeaf = true},
    {.field = "AddItUpMode",
     .group = FunMode,
     .visibleKey = "isAdditUpModeVisible",
     .screen = "AddItUpMode_GamePlay",
     .badgeKey = "isAddItUpModeOpen",
     .event = "additupmode",
     .hidesLeaf = true},
    {.field = "SudokuMode",
     .group = FunMode,
     .visibleKey = "isSudokuModeVisible",
     .screen = "SudokuMode_GamePlay",
     .pack = "mode_sudoku",
     .badgeKey = "isSudokuModeOpen",
     .event = "sudokumode",
     .hidesLeaf = true},
    {.field = "CrossMathMode", .group = FunMode, .visibleKey = "isCrossMathModeVisible", .screen = "CrossMath_Mode"},
    {.field = "DualPlayerMode",
     .group = FunMode,
     .visibleKey = "isDualPlayerModeVisible",
     .screen = "DualPlayer_Gameplay",
     .opening = Slow,
     .choice = "DualPlayerDifficultyScreen",
     .badgeKey = "isDualPlayerOpen",
     .event = "dualplayermode",
     .hidesLeaf = true},
};

} // namespace

std::span<const ModeButton> modeButtons() { return Buttons; }

const ModeButton* modeButton(std::string_view field) {
    const auto found = std::ranges::find(Buttons, field, &ModeButton::field);
    return found == std::end(Buttons) ? nullptr : &*found;
}

Rows rowsOf(int buttons) {
    switch (buttons) {
    case 0:
    case 1:
    case 2:
    case 3:
    case 4:
        return {buttons, 0, 0};
    case 5:
        return {3, 2, 0};
    case 7:
        return {3, 4, 0};
    case 12:
        return {3, 4, 5};
    case 13:
        return {3, 5, 5};
    case 14:
        return {4, 5, 5};
    case 15:
        return {5, 5, 5};
    default:
        return {buttons / 2, buttons - buttons / 2, 0};
    }
}

} // namespace abacoro::hub
