#include "modes/learning/DragGame.h"

#include <algorithm>

#include "base/InputController.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "core/game/ButterflyAnim.h"
#include "core/game/GamePlayCloseHandling.h"
#include "core/game/LionFigure_GamePlay.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/ScreenManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/KeyboardNavigation.h"
#include "core/navigation/StackManager.h"
#include "data/CertificatesManager.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::learning {
namespace {

constexpr float SlideFrom = 1913, SlideSeconds = 2.5f; // a new board comes from the right
constexpr float LeaveTo = -1300, LeaveSeconds = 0.6f;  // and the old one leaves to the left
constexpr float NextGoesTo = -610;
constexpr float NameOfGameAfter = 0.4f, NameOfThingsAfter = 1.2f; // these have to be seen first
constexpr Vec2 NextRests{-75, 75};
constexpr float TokenSeconds = 0.85f, WaveStep = 0.18f;
constexpr int HeldOrder = 7, DroppedOrder = 2;
constexpr const char* CertificateNotice = "CertificateGetPopup";

LionFigure_GamePlay& tovik() { return LionFigure_GamePlay::Instance(); }

} // namespace

// ---- a game begins

void DragGame::read(const Attributes& attributes) {
    kind_ = &DragGameKind::of(attributes.text("mode"));
    questions = Questions(kind().sign, kind().largestNumber, kind().largestNumber > 20);
}

Node* DragGame::outside(const char* path) const { return node().parent() ? node().parent()->find(path) : nullptr; }

void DragGame::showSurroundings(bool shown) {
    for (const char* path : {"GameplayBg", "LionGameplay_parent/LionFigure_GamePLay"})
        if (Node* there = outside(path)) there->setActive(shown);
}

void DragGame::created() {
    NxtBtn->setActive(false);
    ReplayBtn->setActive(false);
    showSurroundings(true);
    solvedCount = GameDataManager::GetPrefsValueInt(kind().counterKey);
}

void DragGame::activated() {
    ScreenManager::Instance().CompletionCount = 1;
    world().paused.subscribe(*this, [this](bool isPaused) {
        if (!isPaused) return;
        saveProgress();
        putBack(false);
    });
    world().focused.subscribe(*this, [this](bool hasFocus) {
        if (hasFocus) putBack(false);
    });
    if (phase_ != Phase::Building) return;
    if (MainPanel) MainPanel->destroy(); // half filled, if the screen was hidden meanwhile
    MainPanel = makePanel(kind().panelX);
    start("LoadData", build(false));
}

void DragGame::deactivated() { GamePlayCloseHandling::isDragObject = false; }

void DragGame::saveProgress() { GameDataManager::SetPrefsValue(kind().counterKey, std::to_string(solvedCount)); }

bool DragGame::hasPlayedBefore() const { return GameDataManager::GetPrefsValueInt(kind().helpKey) != 0; }
void DragGame::rememberPlayed() {
    if (!hasPlayedBefore()) GameDataManager::SetPrefsValue(kind().helpKey, "1");
}

Node* DragGame::makePanel(float x) {
    Node* panel = StackManager::Instance().SpawnTemplateFromResources(kind().panel, true, node());
    if (!panel) return nullptr;
    panel->toBack();
    panel->setAnchored({x, 0});
    return panel;
}

void DragGame::sendAway(Node& panel) {
    panel.catchesTouches = false;
    moveXTo(panel, LeaveTo, LeaveSeconds).ease(Ease::InQuad).then([&panel] { panel.destroy(); });
}

Routine DragGame::build(bool isReplay) {
    phase_ = Phase::Building;
    held_ = nullptr;
    pieces.clear();
    InputController::DisableInput(*this);
    // The child sees the board fill, from the first piece on.
    co_await until([] { return !GameUIController::Instance().isCovered; });
    closeBtn->setActive(true);
    if (!isReplay) questions.draw(ConstantData::NumberGenerationRange, solvedCount);
    if (Node* visitor = spawn("Templates/butterfly_parent", board())) {
        visitor->setName("Butterfly");
        butterfly_ = visitor->get<ButterflyAnim>();
        butterfly_->GamePlayButterFly();
    }
    RunningRoutine shown = start(showBoard(isReplay));
    co_await introduce();
    co_await shown;
    phase_ = Phase::Playing;
    InputController::EnableInput();
    if (hasPlayedBefore()) startHints();
}

// Tovik speaks while the board still fills, so that the child waits no longer than needed.
Routine DragGame::introduce() {
    const bool isFirst = !std::exchange(IsGameLoadFirst, true);
    co_await seconds(isFirst ? NameOfGameAfter : NameOfThingsAfter);
    const char* line = isFirst ? kind().intro : announcement();
    if (!line) co_return;
    start(tovik().ShowingAlphabats(0));
    const SoundClip* clip = AssetDeliveryController::LoadAudioFromContentPack(line);
    start(AudioManager::Instance().PlayClip(clip, 0, SoundType::vocal));
    co_await seconds(lengthOf(clip));
}

// ---- the way on

void DragGame::OnNextScreen() {
    if (phase_ != Phase::WaitingForNext && phase_ != Phase::Notice && phase_ != Phase::Reward) return;
    endCelebration();
    start("OnNextButtonClick", nextBoard());
}

void DragGame::endCelebration() {
    phase_ = Phase::Building;
    AudioManager::Instance().PlayButtonClickSound();
    stop("OncompleteWave");
    if (Confitti) ParticleSpawner::Instance().Despawn(Confitti);
    tovik().Idle();
    moveLocalYTo(*NxtBtn, NextGoesTo, 0.2f).then([this] { NxtBtn->setActive(false); });
}

Routine DragGame::nextBoard() {
    closeBtn->setActive(false);
    ScreenManager& rewards = ScreenManager::Instance();
    if (rewards.checkPreiousScreen())
        rewards.DestroyPreviousScreens();
    else if (MainPanel)
        sendAway(*MainPanel);

    // A certificate's notice comes first. Where nobody shows it yet, its turn stays open for later.
    if (Storage::getInt("isCertificateUnlockPopupShow") == 1 && StackManager::hasScreen(CertificateNotice)) {
        phase_ = Phase::Notice;
        StackManager::Instance().SpawnUIScreen(CertificateNotice);
        --rewards.CompletionCount;
        co_return;
    }
    if (rewards.isNextScreenSpecialScreen()) {
        phase_ = Phase::Reward;
        rewards.SpawnSpecialScreen(node());
        ReplayBtn->setActive(false);
        co_return;
    }
    InputController::DisableInputForDelay(4);
    start(tovik().LionTransation());
    start(BgmusicChange::Instance().StartPlayAgain());
    co_await seconds(0.25f);
    MainPanel = makePanel(SlideFrom);
    co_await seconds(0.5f);
    if (MainPanel) moveXTo(*MainPanel, kind().panelX, SlideSeconds).ease(Ease::InOutSine);
    if (Node* scenery = outside("GameplayBg/SafeArea")) trigger(*scenery, "AnimGamePlayBg");
    co_await seconds(SlideSeconds);
    start("LoadData", build(false));
}

void DragGame::OnReplay() {
    if (phase_ != Phase::WaitingForNext) return;
    endCelebration();
    ReplayBtn->setActive(false);
    if (MainPanel) MainPanel->destroy();
    start(BgmusicChange::Instance().StartPlayAgain());
    MainPanel = makePanel(kind().panelX);
    start("LoadData", build(true));
}

// Runs on the game's frame, which removes the screen 0.9 s after this began.
Routine DragGame::OnClose() {
    stopAll();
    cancelCalls();
    saveProgress();
    phase_ = Phase::Celebrating; // nothing can be picked up any more
    tovik().Idle();
    InputController::DisableInputForDelay(2.2f);
    co_await seconds(0.7f);
    if (Confitti) ParticleSpawner::Instance().Despawn(Confitti);
    showSurroundings(false);
}

// ---- picking up and letting go

void DragGame::frame() {
    takeUpEarlyTouch();
    for (const Touch& touch : world().input.fingers()) {
        const bool holds = held_ && touch.finger == targetFingerId;
        if (touch.phase == Touch::Phase::Began && !held_)
            InputController::canInput() ? OnTouchStart(touch) : void(early_ = touch);
        else if (holds && touch.phase == Touch::Phase::Ended)
            OnTouchEnd();
        else if (holds && touch.phase == Touch::Phase::Cancelled)
            putBack(true);
        else if (holds)
            held_->node->setPosition(touch.position);
    }
}

// A child counts faster than the numbers are spoken. The last touch that came too early counts as soon as the gate
// opens; a piece is only taken up if the finger is still on it.
void DragGame::takeUpEarlyTouch() {
    if (phase_ != Phase::Playing) early_.reset();
    if (!early_ || held_ || !InputController::canInput()) return;
    const Touch began = *std::exchange(early_, std::nullopt);
    const std::vector<Touch>& fingers = world().input.fingers();
    const bool isDown = std::any_of(fingers.begin(), fingers.end(), [&](const Touch& touch) {
        return touch.finger == began.finger && touch.phase != Touch::Phase::Ended;
    });
    const Node* hit = world().nodeAt(began.position);
    if (isDown || !hit || !pieceAt(*hit)) OnTouchStart(began);
}

Piece* DragGame::pieceAt(const Node& hit) {
    const auto piece = std::find_if(pieces.begin(), pieces.end(),
                                    [&](const Piece& p) { return p.node && !p.isPlaced && hit.isInside(*p.node); });
    return piece == pieces.end() ? nullptr : &*piece;
}

void DragGame::OnTouchStart(const Touch& touch) {
    if (phase_ != Phase::Playing) return;
    Node* hit = world().nodeAt(touch.position);
    if (!hit || !hit->isInside(board())) return;
    Piece* piece = pieceAt(*hit);
    if (!piece) return tapped(*hit);
    hideHand();
    stopHints();
    targetFingerId = touch.finger;
    lift(*piece);
    pickedUp(*piece);
    PlayObjectSound(piece->value);
    PlayClip("ObjectPickSound", 0.1f);
}

// The piece is larger, throws a shadow and lies above everything.
void DragGame::lift(Piece& piece) {
    held_ = &piece;
    GamePlayCloseHandling::isDragObject = true;
    tovik().isObjectiveMove = true;
    piece.node->ownOrder = true;
    piece.node->order = HeldOrder;
    trigger(*piece.node, "Select");
    Toy_Trail = ParticleSpawner::Instance().Spawn("toy_trail", *piece.node);
    if (Toy_Trail) Toy_Trail->toBack();
}

void DragGame::lower() {
    GamePlayCloseHandling::isDragObject = false;
    tovik().isObjectiveMove = false;
    held_->node->order = DroppedOrder;
    if (Toy_Trail) ParticleSpawner::Instance().Despawn(Toy_Trail);
    held_ = nullptr;
    targetFingerId = -1;
}

void DragGame::OnTouchEnd() {
    if (butterfly_) std::exchange(butterfly_, nullptr)->setVal();
    // The gate closed while the piece was in the air: that is nobody's mistake.
    if (!InputController::canInput()) return putBack(false);
    Piece& piece = *held_;
    lower();
    InputController::DisableInputForDelay(0.35f);
    const Drop drop = judge(piece);
    if (drop == Drop::Right) {
        piece.isPlaced = true;
        rememberPlayed();
        PlayClip("RightMatchSound");
        if (kind().countsPieces) ++solvedCount;
        if (isSolved()) return void(start("OnComplete", OnComplete()));
    } else {
        if (drop == Drop::Wrong) {
            tovik().WrongAnimationCall();
            ++RetryCount;
        }
        PlayClip("WrongMatchSound", 0.1f);
        sendHome(piece);
    }
    startHints();
}

void DragGame::putBack(bool withSound) {
    if (!held_) return;
    Piece& piece = *held_;
    lower();
    if (withSound) PlayClip("WrongMatchSound", 0.1f);
    sendHome(piece);
    startHints();
}

void DragGame::sendHome(Piece& piece) {
    moveTo(*piece.node, {0, 0}, 0.25f).ease(Ease::OutBack).then([node = piece.node] {
        if (node->order == DroppedOrder) node->ownOrder = false;
    });
    trigger(*piece.node, "WrongMatch");
}

void DragGame::tapped(Node& hit) {
    const Text* text = hit.get<Text>();
    if (!text || text->plain().empty()) return;
    InputController::DisableInputForDelay(0.5f);
    if (Machine* machine = hit.getInParents<Machine>()) machine->trigger("Question");
    PlayObjectSound(text->plain());
}

Routine DragGame::settle(Ref<Node> piece, Ref<Node> target) {
    piece->setParent(*target);
    scaleTo(*piece, 1, 0.1f);
    turnTo(*piece, 0, 0.1f);
    co_await moveTo(*piece, {0, 0}, 0.1f);
    ParticleSpawner::Instance().Spawn("font_back_effect", *target);
    co_await punchScale(*piece, {0.3f, 0.3f}, 0.2f, 3, 0.2f);
    scaleTo(*piece, 0.8f, 0.3f);
    co_await fadeTo(*piece, 0, 0.3f);
    piece->setActive(false);
}

Routine DragGame::lowerBoard(Ref<Node> equation, float y) {
    constexpr float Seconds = 0.5f;
    if (GameUIController::ExtraTallScreenSize())
        co_await seconds(Seconds);
    else
        co_await moveYTo(*equation, y, Seconds);
}

// ---- sounds

void DragGame::PlayClip(const char* clip, float delay) {
    start(AudioManager::Instance().PlayClip(sounds().find(clip), delay, SoundType::sfx));
}
void DragGame::PlayObjectSound(std::string_view number) {
    const std::string name = ConstantData::GetNumberToStringName(number);
    if (name.empty()) return;
    start(AudioManager::Instance().PlayClip(AssetDeliveryController::LoadAudioFromContentPack(name), 0,
                                            SoundType::vocal));
}

// ---- help

void DragGame::popUp(Node& thing) {
    thing.setActive(true);
    trigger(thing, "Intro-HighLight");
    PlayClip("ObjectPopSound");
}

void DragGame::startHints() {
    stopHints();
    if (phase_ != Phase::Playing || !ConstantData::isShowModeHint) return;
    const float every = kind().hintEvery > 0 ? kind().hintEvery : ConstantData::HintDelay;
    callEvery("HintForOptions", every, every, [this] {
        stop("HintForOptionsRoutine");
        start("HintForOptionsRoutine", hint());
    });
}
void DragGame::stopHints() {
    cancelCalls("HintForOptions");
    stop("HintForOptionsRoutine");
}

Routine DragGame::hint() {
    const std::string answer = rightAnswer();
    for (int pass = 0; pass < 2; ++pass) {
        for (const Piece& piece : pieces)
            if (piece.node && !piece.isPlaced && piece.value == answer) trigger(*piece.node, "objecthintanimation");
        co_await seconds(1);
    }
}

// The hand takes a picture of the piece along, again and again, until the child picks something up.
void DragGame::showHand(const Piece& piece, Node& target) {
    HelpObject = spawn("Templates/Hand_ClickParent", board());
    if (!HelpObject) return;
    if (Picture* shape = HelpObject->find("hand_click/shape")->get<Picture>()) shape->setImage(kind().handPicture);
    ArabicLanguageController::showNumber(*HelpObject->find("hand_click/shape/Text")->get<Text>(), piece.value);
    start("Hand", lead(HelpObject, piece.node, target));
}
void DragGame::hideHand() {
    stop("Hand");
    if (HelpObject) HelpObject->destroy();
}
Routine DragGame::pointAt(Ref<Node> thing) {
    hideHand();
    HelpObject = spawn("Templates/Hand_ClickParent", board());
    if (!HelpObject) co_return;
    HelpObject->setPosition(thing->position());
    HelpObject->find("hand_click/shape")->setActive(false);
    trigger(*HelpObject->find("hand_click"), "ClickHint");
    co_await seconds(2);
    hideHand();
}
Routine DragGame::lead(Ref<Node> hand, Ref<Node> piece, Ref<Node> target) {
    while (hand && piece && target) {
        hand->setPosition(piece->position());
        hand->setOpacity(0);
        co_await fadeTo(*hand, 1, 0.3f);
        trigger(*hand->find("hand_click"), "Press");
        co_await seconds(0.4f);
        co_await moveCanvasTo(*hand, target->position(), 1.1f).ease(Ease::InOutSine);
        co_await seconds(0.25f);
        co_await fadeTo(*hand, 0, 0.25f);
        co_await seconds(0.5f);
    }
}

// ---- solved

Routine DragGame::OnComplete() {
    phase_ = Phase::Celebrating;
    stopHints();
    InputController::DisableInputForDelay(2);
    tovik().HappyJump();
    GameDataManager::OnWriteReportData(questions.equation(), kind().modeName, std::exchange(RetryCount, 0),
                                       kind().group());
    if (!kind().countsPieces) ++solvedCount;
    co_await seconds(0.4f);
    PlayClip("audienceSound");
    co_await seconds(0.45f);
    PlayClip("BoardParticleSound");
    if (Node* stars = ParticleSpawner::Instance().Spawn("board_particles", board()))
        stars->setPosition(equation()[2]->position());
    co_await clearBoard();
    co_await readAloud();

    tovik().LionWhistle();
    Confitti = ParticleSpawner::Instance().Spawn("confetti_numbers", node(), {0, node().rect().h / 2 + 20});
    start(BgmusicChange::Instance().TaskComplete23());
    co_await seconds(0.2f);
    start("OncompleteWave", wave());
    co_await seconds(kind().waitForNext);

    phase_ = Phase::WaitingForNext;
    NxtBtn->setActive(true);
    moveTo(*NxtBtn, NextRests, 0.45f).ease(Ease::OutBack).then([this] {
        trigger(*NxtBtn, "NextHighlight");
        if (auto* focus = NxtBtn->get<nextbuttonHiglight>()) focus->SelectthisObject();
    });
    CertificatesManager::Instance().updateCertificateStauts(kind().certificate);
}

Routine DragGame::readAloud() {
    co_await seconds(0.2f);
    start(tovik().ShowingAlphabats(0));
    for (const Ref<Node>& token : equation()) {
        if (!token) continue;
        trigger(*token, "Intro_Shake_Break");
        if (const Text* text = token->getInChildren<Text>()) PlayObjectSound(text->plain());
        co_await seconds(TokenSeconds);
    }
}

Routine DragGame::wave() {
    for (;;) {
        for (const Ref<Node>& token : equation()) {
            if (token) trigger(*token, "CompleteAnim");
            co_await seconds(WaveStep);
        }
        co_await seconds(1);
    }
}

} // namespace abacoro::learning
