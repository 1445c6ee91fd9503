// The story film with its buttons, and the row of the settings that leads to it. It begins by itself, after fetching
// the film if need be. Whoever opens it from outside the grown-ups' panel has to tell it nothing: it then reckons with
// a child, so that sharing asks the gate first and no review is asked for.
#include <cmath>
#include <optional>

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/HomeCues.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/navigation/grownups/SettingsLink.h"
#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "core/sharing/NativeReview_Manager.h"
#include "core/sharing/NativeShareController.h"
#include "core/sharing/OurStoryDownloadController.h"
#include "data/GameDataManager.h"
#include "data/ShopController.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/text/Text.h"
#include "stage/video/VideoPlayer.h"
#include "stage/widgets/Picture.h"

namespace abacoro::outreach {
namespace {

const std::string Screen = "OurStory_Video", Panel = "Setting_ScreenNew";
constexpr TapStyle Tap{.blocks = 0.5f};
// In seconds.
constexpr float PauseStays = 3, SharesAfter = 0.3f, PopsIn = 0.25f, FadesIn = 0.3f;
constexpr float OverBeforeEnd = 0.3f, WatchedForReview = 15, ReviewAfter = 2;

OurStoryDownloadController& story() { return OurStoryDownloadController::Instance(); }

class OurStory_Video : public Component {
protected:
    void created() override {
        onTap(btn_Play->need<Button>(), Tap, [this] { onPlayButtonPressed(); });
        onTap(btn_Pause->need<Button>(), Tap, [this] { pause(); });
        onTap(btn_Replay->need<Button>(), Tap, [this] { onReplayButtonPressed(); });
        onTap(btn_share->need<Button>(), Tap, [this] { onShareButtonClicked(); });
        closeAtTap(*close_, Tap);
        btn_AllScreen->need<Button>().clicked.subscribe(*this, &OurStory_Video::onClickAnyPlace);
        thisVideoplayer->finished.subscribe(*this, &OurStory_Video::OnVideoPlayFinished);
        NativeReview_Manager::Instance().RequestReviewFlow();
    }

    void activated() override {
        isBehindGate_ = GrownUpPanel::currentActiveScreen.has_value();
        const std::string below = StackManager::Instance().GetPeekScreenName();
        if (below == Panel) StackManager::Instance().PeekScreen()->setActive(false);
        // Over any other screen the hub is that screen's business.
        if (below == "MainScreen" || below == Panel) cover_.emplace();
        wasBackKeyTaken_ = std::exchange(InputController::Instance().IsIntialHelpEnable, false);
        OurStoryDownloadController::OnVideoDownloadProcess.subscribe(*this, &OurStory_Video::showDownloaded);
        OurStoryDownloadController::OnVideoDownloadCompleted.subscribe(*this, &OurStory_Video::onDownloadCompleted);
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string&) {
            if (!StackManager::isOnTop(node())) pause();
        });
        world().paused.subscribe(*this, [this](bool isPutAway) {
            if (isPutAway) pause();
        });
    }

    void started() override {
        node().setOpacity(0);
        fadeTo(node(), 1, FadesIn);
        btn_share->setActive(GameDataManager::Instance().IsNativeShareEnable());
        if (!playOrFetch()) show(State::Waiting);
    }

    void frame() override {
        if (state_ != State::Playing || !thisVideoplayer->isPlaying()) return;
        thisVideoplayer->volume = AudioManager::Instance().isSoundEnabled() ? 1 : 0;
        videoProgressTime = std::max(videoProgressTime, thisVideoplayer->time());
        FillBar->fill = thisVideoplayer->time() / thisVideoplayer->length();
        if (FillBar->fill >= 0.5f && !std::exchange(issetvalue, true)) NativeReview_Manager::CheckForShareorther();
        if (thisVideoplayer->length() - thisVideoplayer->time() < OverBeforeEnd) OnVideoPlayFinished();
    }

    void deactivated() override {
        if (AudioManager* audio = AudioManager::existing()) audio->StartBackgroundMusicinOurStory();
        if (InputController* input = InputController::existing()) input->IsIntialHelpEnable = wasBackKeyTaken_;
        cover_.reset();
        if (NativeReview_Manager* reviews = NativeReview_Manager::existing(); reviews && isBehindGate_)
            askForReview(*reviews);
    }

private:
    enum class State { Opening, Waiting, Fetching, Playing, Over };

    void onPlayButtonPressed() {
        if (!playOrFetch()) tellOffline();
    }

    void onReplayButtonPressed() {
        thisVideoplayer->stop();
        resume();
    }

    void onClickAnyPlace() {
        if (!InputController::canInput() || btn_Pause->isShown()) return;
        if (KeyboardNavigationController::isKeyBoardNavigation) {
            AudioManager::Instance().PlayButtonClickSound();
            return pause();
        }
        InputController::DisableInputForDelay(Tap.blocks);
        pop(*btn_Pause, true);
        cancelCalls("DisablePauseButton");
        call("DisablePauseButton", PauseStays, [this] { pop(*btn_Pause, false); });
    }

    void onShareButtonClicked() {
        pause();
        GameUIController::Instance().Object_Scale_Animation(btn_share.get());
        call("share", SharesAfter, [this] {
            isBehindGate_ ? NativeShareController::Instance().onNativeShare() : askGrownUp(Target::OurStoryHelp);
        });
    }

    // False if the film is neither here nor can it come now.
    bool playOrFetch() {
        if (thisVideoplayer->isPrepared()) {
            resume();
        } else if (story().isVideoDownloadAtPath()) {
            start(PlayVideoAfterClicked());
        } else if (story().isVideoCurrentDownload || InternetConnectionController::IsInternetAvailable()) {
            show(State::Fetching);
            showDownloaded(0);
            hasFetched_ = true;
            story().DownloadVideoFromServer();
        } else {
            return false;
        }
        return true;
    }

    Routine PlayVideoAfterClicked() {
        show(State::Opening);
        co_await thisVideoplayer->prepare(story().source());
        if (thisVideoplayer->isPrepared()) {
            fadeTo(thisVideoplayer->node(), 1, FadesIn).then([this] { poster_->setActive(false); });
            co_return StackManager::isOnTop(node()) ? resume() : show(State::Waiting);
        }
        story().refuse();
        // What has just been fetched would only come the same way again.
        if (hasFetched_ || !playOrFetch()) giveUp();
    }

    void resume() {
        AudioManager::Instance().StopBackgroundMusicinOurStory();
        AudioManager::Instance().outputOf(SoundType::vocal).stop();
        thisVideoplayer->play();
        show(State::Playing);
    }

    void pause() {
        if (state_ != State::Playing) return;
        thisVideoplayer->pause();
        show(State::Waiting);
    }

    void OnVideoPlayFinished() {
        FillBar->fill = 1;
        InputController::DisableInputForDelay(Tap.blocks);
        show(State::Over);
    }

    void showDownloaded(float share) {
        Bar_Progess->fill = share;
        Bar_Text->setText(std::to_string(std::lrint(share * 100)) + "%");
    }

    void onDownloadCompleted(bool hasCome) {
        if (state_ != State::Fetching) return;
        if (hasCome)
            start(PlayVideoAfterClicked());
        else
            giveUp();
    }

    void giveUp() {
        show(State::Waiting);
        if (isOnlineElseTell()) tell("StoryErrorPopup");
    }

    void show(State state) {
        state_ = state;
        // A film that is there comes so soon that nobody needs company, and the screen opens faster without.
        if (state != State::Opening && !thisVideoplayer->isPrepared()) poster_->need("Friends").setActive(true);
        pop(*btn_Play, state == State::Waiting);
        pop(*btn_Motivations, state == State::Waiting);
        pop(*btn_Download, state == State::Fetching);
        pop(*btn_Replay, state == State::Over);
        pop(*btn_Pause, false);
        btn_AllScreen->setActive(state == State::Playing);
        for (Node* main : {btn_Play.get(), btn_Replay.get(), btn_AllScreen.get()})
            if (main->isShown()) setKeybaordHighlight(*main);
    }

    static void pop(Node& thing, bool isShown) {
        if (isShown && !thing.isShown()) growIn(thing, PopsIn);
        thing.setActive(isShown);
    }

    void setKeybaordHighlight(Node& button) {
        if (!KeyboardNavigationController::isKeyBoardNavigation || !StackManager::isOnTop(node())) return;
        auto& keys = node().need<ExplicitKeyboardNavigation>();
        keys.lstOfExplicitSelectables = keys.lstOfDefaultSelectables = {{&button, &button}};
        keys.LastSelected = &button;
        keys.SelectFirstSelectable();
    }

    void askForReview(NativeReview_Manager& reviews) const {
        if (!NativeReview_Manager::isOffered()) return;
        reviews.RequestReviewFlow();
        if (NativeReview_Manager::IsReviewFlowCompleted() || videoProgressTime < WatchedForReview ||
            ShopController::detectedCountryCode == "IN" || Storage::getInt("OurStoryVedioRateUsDone") != 0)
            return;
        Storage::set("OurStoryVedioRateUsDone", 1);
        NativeReview_Manager::want();
        reviews.DisplayReviewConditions(ReviewAfter);
    }

    Child<VideoPlayer> thisVideoplayer{this, "Cinema/Screen/Video"};
    Child<Node> btn_AllScreen{this, "Cinema/Screen/btn_AllScreen"}, btn_Play{this, "Cinema/Screen/btn_Play"},
        btn_Pause{this, "Cinema/Screen/btn_Pause"}, btn_Replay{this, "Cinema/Screen/btn_Replay"},
        btn_Motivations{this, "Cinema/Screen/btn_Motivations"}, btn_Download{this, "Cinema/Screen/btn_Download"};
    Child<Node> poster_{this, "Cinema/Screen/Poster"};
    Child<Node> btn_share{this, "Cinema/btn_share"};
    Child<Button> close_{this, "Cinema/btn_Close"};
    Child<Picture> FillBar{this, "Cinema/Bar/FillBar"}, Bar_Progess{this, "Cinema/Screen/btn_Download/Bar/Bar_Progess"};
    Child<Text> Bar_Text{this, "Cinema/Screen/btn_Download/Bar_Text"};

    std::optional<HomeCover> cover_;
    State state_ = State::Opening;
    float videoProgressTime = 0; // the furthest second watched
    bool issetvalue = false;     // half of it has been watched
    bool isBehindGate_ = false, wasBackKeyTaken_ = false, hasFetched_ = false;
};

const ComponentType<OurStory_Video> type{"OurStory_Video"};

bool goBack(const std::string& top) {
    if (top != Screen) return false;
    StackManager& screens = StackManager::Instance();
    InputController::DisableInputForDelay(Tap.blocks); // a second press must not close the screen below as well
    StackManager::OnBeforeBack.raise();
    screens.closeTop();
    if (screens.GetPeekScreenName() == Panel) screens.PeekScreen()->setActive(true);
    screens.EventFireForScreenChange();
    return true;
}
const Registered<BackKeyRow> back{{.place = 5, .act = goBack}};

bool canShowFilm() { return GameDataManager::isSystemModern(); }

// Where the device plays no films, the story is there to be read.
void OnVideoButtonPressed() {
    if (canShowFilm() && !story().isVideoDownloadAtPath() && !isOnlineElseTell()) return;
    StackManager::Instance().OnBackButtonPressed(true);
    StackManager::Instance().SpawnUIScreen(canShowFilm() ? Screen : "ForParents");
}
const Registered<SettingsLink> row{{.place = 9,
                                    .name = "OurStoryVideo",
                                    .icon = "Texture/Story/film",
                                    .textId = "txtOurStorySettingsNew",
                                    .isOffered = [] { return !canShowFilm() || story().isOffered(); },
                                    .open = OnVideoButtonPressed}};

} // namespace
} // namespace abacoro::outreach
