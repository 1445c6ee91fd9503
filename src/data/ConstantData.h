// Settings that every screen reads: the numbers a child plays with, hints, what the hub shows, what the grown-up gate
// opens. The child's on/off settings are mirrored here whenever a child is loaded.
#pragma once

#include <string>
#include <string_view>

#include "base/Singleton.h"

namespace abacoro {

// What the decoration celebrates.
enum class Themes {
    Regular,
    Easter,
    BackToSchool,
    TovikRoomHalloween,
    TovikRoomChristmas,
    TovikRoomWinter,
    TovikValentine,
    SpringTheme,
    EnvironmentDay,
};

// Anybody may read these at any time. What is the child's own changes when another child plays.
class ConstantData : public Singleton<ConstantData> {
public:
    // What the grown-up gate opens after a right answer.
    enum class ScreenToOpen {
        SettingScreen,
        MoreApps,
        WhyItsFree,
        OurStoryHelp,
        SelectLangugage,
        OtherScreen,
        ShopScreen,
        certificate,
        certificateFullScreen,
        worksheet,
        HomeYoutube,
        Home,
        SelectNumber,
        ShopStore,
        PlayStore,
        ShopStoreBook,
        HomeYoutubeVideo,
        WoodenToyStore,
        AboutUsNativeReview,
    };
    static inline ScreenToOpen _ScreenToOpen = ScreenToOpen::SettingScreen;
    static inline bool isShareKidsPopupOn = false; // the gate sets it now and then, the settings clear it

    // ---- for the games
    static inline std::string NumberGenerationRange = "1-10"; // the lowest and the highest number
    static inline float HintDelay = 12;                       // seconds until an answer is hinted at
    static inline bool isShowModeHint = true;
    static inline bool isReportGenerate = true;
    static inline bool isGameplayLocalize = false; // digits of the language instead of 0 to 9
    static void localizeGameplay(bool on);         // from now on, also after the next start
    static inline Themes ActiveTheme = Themes::Easter;

    // ---- for the hub
    static inline bool isMoreApps = true, isOurStory = true, isTovikRoom = true;
    // Whether the hub shows a game, by the name of its setting, such as "isMatchModeVisible".
    static bool isModeVisible(std::string_view prefName) { return OnCheckPrefsValue(std::string(prefName)); }
    static inline bool isToyEventLive = true;

    // ---- the child's on/off settings; stored the other way round: "0" is on, and a missing one is on, too
    void CheckToggleStatus();
    static void keep(bool& isOn, bool on); // one of those fields above that are listed in ConstantData.cpp
    static bool SaveToggleData(bool Status, const std::string& PrefsName);
    static bool OnCheckPrefsValue(const std::string& PrefsName);

    // ---- small services
    // The child's range of numbers as it is stored; "1-10" for what is none of the four.
    static std::string storedRange();
    static constexpr float storageReuiredTovikGarden = 500; // free megabytes that a download asks for
    static bool ISRunningLowMemory(float requiredSpace = storageReuiredTovikGarden);
    // The voice clip of a number from 0 to 50 or of a sign; empty for anything else.
    static std::string GetNumberToStringName(std::string_view number);
    static bool GetRandomBoolean();

protected:
    void activated() override;
};

} // namespace abacoro
