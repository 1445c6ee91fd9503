// What several parts of the app store and read on this device, each by what it means. The text is the name that it has
// on families' devices, and stays. A value that one part of the app is about is asked of that part, as with
// NativeReview_Manager::isWanted(), and one that a single file uses stands there: tests/keys fails when two files spell
// out the same name.
#pragma once

#include "stage/device/Storage.h"

namespace abacoro::keys {

// ---- language
constexpr const char* Language = "currentLocaleCode";
constexpr const char* ChosenLanguage = "GameLanguageAfterDownload"; // the last one whose voice could be had
constexpr const char* VoicePack = "OtherLanguageName";
constexpr const char* OldVoicesDone = "IsMergeLangBundlePatchCompleted"; // "0": VoicePack may be of an earlier version
constexpr const char* StartText = "DisplayLoadingScreen";                // for the next start, before texts are read
constexpr const char* StartLanguage = "DisplayLoadingScreenLocale";

// ---- 1 once it was there
constexpr const char* FirstLaunchOver = "IsSystemLanguageDetectFlowShow";
constexpr const char* LanguageListSeen = "LanguageDetectionCompleted";
constexpr const char* DigitsOffered = "NumberLocalizeHelpDisplayed"; // those of the language
constexpr const char* KeyboardHelpSeen = "isKeyboardHelpOff";
constexpr const char* GiftHandSeen = "GiftHint";
constexpr const char* BalloonHandSeen = "IsShownHandAnimation_Goodjob";
constexpr const char* StickersSeen = "Sticker_Event"; // the newest
constexpr const char* HouseFetched = "isNewTovikRoomAvilable";
constexpr const char* HouseSeen = "isnewTovikRoomOpened"; // as it is now
constexpr const char* GardenSeen = "ISTovikGardenOpen";
constexpr const char* KidsAppsSeen = "MoreAppKidsClicked";
constexpr const char* ParentAppsSeen = "MoreAppParentClicked";
constexpr const char* SettingsOpened = "IsSettingScreenOpenAnyTime";
constexpr const char* StorePageOpened = "RateUsDone";
constexpr const char* ReviewOver = "IsReviewFlowCompleted";
constexpr const char* OldKeysRemoved = "PastryPopUpdateMultiUser";

// ---- 1 once a game, or the last news in it, has been opened; those of most games stand in ModeCatalogue.cpp alone
constexpr const char* ShoppingSeen = "isBilingModeOpened";
constexpr const char* RaceSeen = "isCarModeopen";
constexpr const char* DolphinSeen = "isDolphinUpdatedopen";
constexpr const char* SnowSeen = "isFunSnowModeOpenUpdate";
constexpr const char* TwoDigitSumsSeen = "isAddOpen";
constexpr const char* TwoDigitDifferencesSeen = "isSubOpen";
constexpr const char* MinusStoriesSeen = "isWordProblemsSubtractionModeOpen";
constexpr const char* BorrowingSeen = "isSubtractionUsingBorrowModeOpen";
constexpr const char* BalanceSeen = "isBalanceEquationModeOpen";
constexpr const char* CompareSumsSeen = "isCompareAdditionModeOpen";

// ---- numbers
constexpr const char* StartScenes = "OnBoardingSpwnedCount";   // above 1: the app was here before
constexpr const char* NewcomersHelp = "AppLaunchCountForHelp"; // above 1: it was shown
constexpr const char* PanelOpenings = "SettingPanelLaunchCount";
constexpr const char* StarsAtOpening = "NextAutoStarPopUpLaunchCount"; // the one at which the panel asks for stars
constexpr const char* StarsGiven = "GivenNumberOfStar";
constexpr const char* FewStarsGiven = "DisLikeCounter"; // how often
constexpr const char* DataVersion = "CurrentGameVersionCode";

// ---- only stored: other versions of the app read them
constexpr const char* LanguageOfferSeen = "SelectLanguagePopupShown";
constexpr const char* HouseEntered = "TovikRoomOpen";
constexpr const char* FishingSeen = "isFishingModeOpen";
constexpr const char* OldSnowSeen = "isFunSnowModeOpen";
constexpr const char* CrossMathSeen = "isCrossMathOpen";
constexpr const char* EventScreens = "EventScreenCount";

// ---- others
constexpr const char* SavedAt = "-New"; // behind the name of a document
constexpr const char* LastOpened = "LastOpenedDate";
constexpr const char* FriendsIntroduce = "IsShowCharIntroOnLaunch"; // themselves at each start; 0 or 1
constexpr const char* ShopBeginsWithToys = "OpenDirectToySection";  // 0 or 1

// ---- of the child who plays, by GameDataManager::GetPrefsValueInt
constexpr const char* NumberRange = "LatsLearnWithSelected";
constexpr const char* ThingsAreCounted = "MatchObjectCounting"; // by tapping them; 0 or 1
constexpr const char* DuelKinds = "DualPlayerDifficulties";     // a digit for each
constexpr const char* StampHandSeen = "StampHelp";
constexpr const char* NameOnCertificates = "CertificateChildName";

} // namespace abacoro::keys
