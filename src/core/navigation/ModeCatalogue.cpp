#include "core/navigation/ModeCatalogue.h"

#include <algorithm>

#include "base/Registry.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"

namespace abacoro {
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
     .badgeKey = keys::CompareSumsSeen,
     .hidesLeaf = true,
     .isExtra = true},
    {.field = "DoubleDigitAdd",
     .group = AdditionModes,
     .visibleKey = "isDoubleDigitAddModeVisible",
     .screen = "DoubleDigitGamePlayMode",
     .opening = AfterChoice,
     .choice = LevelPopup,
     .delay = 0.5f,
     .badgeKey = keys::TwoDigitSumsSeen,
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
     .badgeKey = keys::MinusStoriesSeen,
     .hidesLeaf = true},
    {.field = "DoubleDigitSub",
     .group = SubstractionModes,
     .visibleKey = "isDoubleDigitSubModeVisible",
     .screen = "DoubleDigitGamePlayMode",
     .opening = AfterChoice,
     .choice = LevelPopup,
     .delay = 0.5f,
     .subtracts = true,
     .badgeKey = keys::TwoDigitDifferencesSeen,
     .clearsBadge = false},
    {.field = "SubtractionUsingBorrowMode",
     .group = SubstractionModes,
     .visibleKey = "isSubtractionUsingBorrowModeVisible",
     .screen = "SubtractionUsingBorrowMode_GamePlay",
     .opening = FromPack,
     .pack = "mode_wordproblem",
     .badgeKey = keys::BorrowingSeen,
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
     .alertKey = keys::DolphinSeen,
     .hidesLeaf = true,
     .needsPackToBeListed = true},
    {.field = "FunCarMode",
     .group = FunMode,
     .visibleKey = "isFunCarModeVisible",
     .screen = "CarMode_GamePlay",
     .opening = Slow,
     .pack = "mode_carmode",
     .alertKey = keys::RaceSeen,
     .music = false,
     .hubMusic = false,
     .hidesLeaf = true},
    {.field = "VenderMachine",
     .group = FunMode,
     .visibleKey = "isVendingMachineModeVisible",
     .screen = "VendingMachine_GamePlay",
     .opening = Slow,
     .alertKey = keys::ShoppingSeen,
     .hidesLeaf = true},
    {.field = "FunSnowMode",
     .group = FunMode,
     .visibleKey = "isFunSnowModeVisible",
     .screen = "FunSnowMode_GamePlay",
     .opening = Slow,
     .pack = "mode_funsnow",
     .badgeKey = keys::SnowSeen,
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
     .badgeKey = keys::BalanceSeen,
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

// To a new family no game is news.
const Registered<FirstStart> nothingIsNew{{[] {
    for (const ModeButton& mode : Buttons)
        for (const std::string_view key : {mode.badgeKey, mode.alertKey})
            if (!key.empty()) Storage::set(key, 1);
}}};

} // namespace

std::span<const ModeButton> modeButtons() { return Buttons; }

const ModeButton* modeButton(std::string_view field) {
    const auto found = std::ranges::find(Buttons, field, &ModeButton::field);
    return found == std::end(Buttons) ? nullptr : &*found;
}

bool isOffered(const ModeButton& mode) { return ConstantData::isModeVisible(mode.visibleKey); }

void offer(const ModeButton& mode, bool isShown) {
    const std::string setting(mode.visibleKey);
    GameDataManager::makeSetting(setting);
    ConstantData::SaveToggleData(isShown, setting);
}

} // namespace abacoro
