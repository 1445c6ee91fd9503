// When clips play, and which track the music is on, second by second.
#include <gtest/gtest.h>

#include "Aids.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "content/sound/MotivationSoundsManager.h"
#include "core/game/Speech.h"
#include "stage/device/Resources.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

using namespace abacoro;

namespace {

class AudioTest : public testing::Test {
protected:
    static void SetUpTestSuite() { ASSERT_TRUE(Resources::open()); }
    void SetUp() override {
        audio = &AudioManager::Instance();
        music = &root->addChild("BgmusicChange").add<BgmusicChange>();
        root->addChild("MainScreen").setActive(false);
        caller = &root->addChild("Caller").add<TouchArea>();
        pass(1);
    }
    void TearDown() override {
        root->destroy();
        audio->node().destroy();
    }
    static std::string heard(std::size_t since) {
        std::string names;
        for (std::size_t i = since; i < sounds().record().size(); ++i) names += sounds().record()[i] + " ";
        return names;
    }

    Ref<Node> root = &world().canvas().addChild("Scene");
    Ref<AudioManager> audio;
    Ref<BgmusicChange> music;
    Ref<Component> caller;
};

} // namespace

TEST_F(AudioTest, ClipsBelongToWhoeverStartsThem) {
    const auto play = [&](float delay) {
        caller->start(audio->PlayClip(sounds().find("ClapSound"), delay, SoundType::sfx));
    };
    struct {
        const char* what;
        std::function<void()> act;
        const char *atOnce, *afterASecond;
    } const rows[] = {
        {"without a delay at once", [&] { play(0); }, "ClapSound ", "ClapSound "},
        {"with one when it is over", [&] { play(0.5f); }, "", "ClapSound "},
        {"a missing clip is silent", [&] { caller->start(audio->PlayClip(nullptr, 0, SoundType::vocal)); }, "", ""},
        {"sound off during the delay does not matter any more",
         [&] {
             play(0.5f);
             audio->SetSoundStatus(false);
         },
         "", "ClapSound "},
        {"sound off before it does",
         [&] {
             play(0);
             audio->PlayButtonClickSound();
         },
         "", ""},
        {"a screen that closes takes its waiting clips along",
         [&] {
             audio->SetSoundStatus(true);
             play(0.5f);
             caller->node().setActive(false);
         },
         "", ""},
    };
    for (const auto& row : rows) {
        const std::size_t before = sounds().record().size();
        row.act();
        EXPECT_EQ(heard(before), row.atOnce) << row.what;
        pass(1);
        EXPECT_EQ(heard(before), row.afterASecond) << row.what;
    }
}

TEST_F(AudioTest, PraiseTakesTurns) {
    root->addChild("Voices").add<AssetDeliveryController>();
    MotivationSoundsManager& praise = root->addChild("Praise").add<MotivationSoundsManager>();
    pass(1);
    const std::size_t before = sounds().record().size();
    for (int i = 0; i < 3; ++i) praise.PlayCorrectMotivationSound();
    EXPECT_EQ(heard(before), "Good Job well done Good Job ");
}

TEST_F(AudioTest, OneVoiceSpeaksAtATimeAndIsHeardOut) {
    root->addChild("Voices").add<AssetDeliveryController>();
    Speech tovik{*caller}, friends{*music};
    const SoundClip *no = sounds().find("LionNoNo"), *wow = sounds().find("Woow");
    const struct {
        const char* what;
        std::function<void()> then; // while "LionNoNo" is spoken
        const char *atOnce, *inTheEnd;
    } rows[] = {
        {"a new line ends the one before", [&] { friends.say(wow); }, "LionNoNo Woow ", "LionNoNo Woow "},
        {"a reply waits", [&] { tovik.reply(wow); }, "LionNoNo ", "LionNoNo Woow "},
        {"and is forgotten when somebody else begins",
         [&] {
             tovik.reply(wow);
             friends.sayNumber(7);
         },
         "LionNoNo Seven ", "LionNoNo Seven "},
        {"praise is left out", [&] { friends.praise("Good Job"); }, "LionNoNo ", "LionNoNo "},
        {"but comes after the line", [&] { friends.praise("Good Job", 1.5f); }, "LionNoNo ", "LionNoNo Good Job "},
    };
    for (const auto& row : rows) {
        const std::size_t before = sounds().record().size();
        tovik.say(no);
        pass(0.3f);
        row.then();
        pass(0.1f);
        EXPECT_EQ(heard(before), row.atOnce) << row.what;
        EXPECT_EQ(sounds().isPlaying("LionNoNo"), row.atOnce == std::string("LionNoNo ")) << row.what;
        pass(3);
        EXPECT_EQ(heard(before), row.inTheEnd) << row.what;
    }
    // A number that takes longer than its step is heard out, too.
    std::vector<Ref<Node>> sum;
    for (const char* number : {"7", "8"}) {
        sum.emplace_back(root->addChild(number));
        sum.back()->add<Text>().setText(number);
    }
    const std::size_t before = sounds().record().size();
    caller->start(tovik.readAloud(sum, "", 0.1f));
    pass(0.4f);
    EXPECT_EQ(heard(before), "Seven ");
    pass(0.4f);
    EXPECT_EQ(heard(before), "Seven Eight ");
}

TEST_F(AudioTest, TheMusicFollowsTheChild) {
    Node& hub = *root->find("MainScreen");
    struct {
        const char* what;
        std::function<void()> act;
        float wait;
        const char* track; // null: silence
        float volume;
    } const rows[] = {
        {"the home screen begins", [&] { music->PlayOnLaunch(); }, 1, "Bg1", 1},
        {"a game waits for the fade", [&] { music->startGamePlayMusic(); }, 1.2f, "Bg1", 0.4f},
        {"before its own track comes up", [] {}, 1.6f, "GamePlayBg1", 0.7f},
        {"a solved board", [&] { caller->start(music->TaskComplete23()); }, 2.8f, "TaskBg23", 1},
        {"the next one after 0.7 s and a change", [&] { caller->start(music->StartPlayAgain()); }, 3.5f, "GamePlayBg1",
         0.7f},
        {"a change that is called off never comes",
         [&] {
             caller->start(music->TaskComplete23());
             pass(0.5f);
             music->StopTaskComplete23();
         },
         3, nullptr, 0.3f},
        {"again on the home screen",
         [&] {
             hub.setActive(true);
             caller->start(music->StartPlayAgain());
         },
         3.2f, "Bg1", 0.8f},
        {"faded out it plays on silently", [&] { music->StopMainMenuMusic(); }, 1, "Bg1", 0},
        {"the stamps have the track of the home screen", [&] { caller->start(music->StampBgMusic()); }, 3, "Bg1", 0.8f},
        {"switched off", [&] { audio->SetMusicStatus(false); }, 0.1f, nullptr, 0.8f},
        {"nothing begins", [&] { music->PlayOnLaunch(); }, 0.1f, nullptr, 0.8f},
        {"nothing changes", [&] { caller->start(music->GoodJobBgMusic()); }, 3, nullptr, 0.8f},
        {"switched on the last track begins again", [&] { audio->SetMusicStatus(true); }, 0.1f, "Bg1", 0.8f},
        {"a story silences it", [&] { audio->StopBackgroundMusicinOurStory(); }, 0.1f, nullptr, 0.8f},
        {"only while it is told", [&] { audio->StartBackgroundMusicinOurStory(); }, 0.1f, "Bg1", 0.8f},
    };
    for (const auto& row : rows) {
        row.act();
        pass(row.wait);
        const SoundOutput& source = BgmusicChange::BgSource();
        EXPECT_EQ(source.isPlaying() ? source.clip->name : "", row.track ? row.track : "") << row.what;
        EXPECT_NEAR(source.volume(), row.volume, 0.05f) << row.what;
    }
}
