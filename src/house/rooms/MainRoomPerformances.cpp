// What makes Tovik perform in the main room: five instruments and the balls, which he takes from the tray, the radio,
// and the monkey, who makes him laugh. One thing at a time; a poke ends it.
#include "base/Chance.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "data/ConstantData.h"
#include "house/Dances.h"
#include "house/rooms/TovikRoomAnimations.h"
#include "house/rooms/TovikRoomCharacterAnimations.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::house {
namespace {

constexpr float ButtonDelay = 0.75f, LaughsAfter = 1, PopsIn = 0.35f; // seconds

// The instruments' tunes begin at events of the clips.
struct Plaything {
    const char* name;
    float backAfter; // seconds
    std::vector<std::string> clips;
    const char* sound = nullptr;
    float soundAfter = 0;
};
const Plaything Playthings[] = {
    {"Flute", 7, {"Music_Game/Tk_Flute"}},
    {"Whistle", 2.5f, {"Blowing_Whistle"}, "WhistleSound", 0.5f},
    {"Bugal", 3, {"Music_Game/Tk_Front_Bugal"}},
    {"Trumpet", 4, {"Music_Game/Tk_Trumpet_P", "Music_Game/Tk_Trumpet", "Music_Game/Tk_Trumpet_R"}},
    {"Saxophone", 4, {"Music_Game/Tk_Saxophone_P", "Music_Game/Tk_Saxophone", "Music_Game/Tk_Saxophone_R"}},
    {"Balls", 3.5f, {"Tk_Juggling"}, "juggleSound"}};

struct Laugh {
    const char *clip, *line;
    bool isMirrored = false;
};
constexpr Laugh Laughs[] = {{"N2/Tk_N_ROLF", "Tk_N_ROLF", true},
                            {"N2/Tk_Laugh_03_Tummy_Hand", "Tummy_Hand_1"},
                            {"N2/Tk_N_Left_Point_Laugh", "Monkey_Point_Laugh"},
                            {"N2/Tk_N_Left_Point_Laugh_2", "Point_Laugh_Flip"}};

TovikRoomCharacterAnimations& character() { return TovikRoomCharacterAnimations::Instance(); }

// The monkey jumps as the finger comes down; his button is for the keyboard.
class PressedAtOnce : public Component {
protected:
    void onDown(const Pointer&) override { node().need<Button>().press(); }
};
const ComponentType<PressedAtOnce> pressedType{"PressedAtOnce"};

class MainRoomPerformances : public CharacterManager {
protected:
    void created() override {
        for (const Plaything& thing : Playthings) {
            Button& button = tray_->need<Button>(thing.name);
            button.clicked.subscribe(*this, [this, &thing, &button] {
                if (takesTap(button.node())) start("plays", playWith(&thing, button.node()));
            });
        }
        radio_->clicked.subscribe(*this, [this] {
            if (takesTap(radio_->node())) start(dance());
        });
        monkey_->clicked.subscribe(*this, &MainRoomPerformances::onMonkey);
    }
    void started() override {
        character().brokenOff.subscribe(*this, [this] {
            if (!ReSpawnObject) return;
            stop("plays");
            SetActiveGameObejct();
        });
    }

private:
    static bool engages(Node& blocker) {
        if (!character().ButtonsClickble || !TovikRoomAnimations::Instance().TovikRoomItemsClickble) return false;
        character().ButtonsClickble = false;
        blocker.setActive(true);
        return true;
    }
    static bool takesTap(Node& button) {
        if (!engages(*character().BlockImage)) return false;
        character().CheckRoutineIsRunning();
        AudioManager::Instance().PlayButtonClickSound();
        GameUIController::Instance().Object_Scale_Animation(&button);
        return true;
    }

    Routine playWith(const Plaything* taken, Ref<Node> onTray) {
        co_await seconds(ButtonDelay);
        ReSpawnObject = onTray;
        onTray->setActive(false);
        sound().hush();
        tovik().playInTurn(taken->clips);
        if (taken->soundAfter > 0) co_await seconds(taken->soundAfter);
        if (taken->sound) sound().speak(taken->sound);
        co_await seconds(taken->backAfter - taken->soundAfter);
        SetActiveGameObejct();
    }

    void SetActiveGameObejct() {
        Node& thing = *std::exchange(ReSpawnObject, nullptr);
        growIn(thing, PopsIn).then([] { TovikRoomAnimations::Instance().showFocus(); });
        thing.need("TransitionParticle").setActive(true);
        sound().playOnce("House_AppearSound");
        character().endPerformance();
    }

    Routine dance() {
        co_await seconds(ButtonDelay);
        sound().hush();
        sound().PlayClip("DanceSound", false);
        growIn(*character().Radio, PopsIn);
        tovik().play(anyOf(OwnDances));
    }

    void onMonkey() {
        if (!engages(*character().BigBlockImage)) return;
        monkey_->node().need<Machine>().play(drawIndex(2) == 1 ? "Monkey BTN Touch Extreme" : "Monkey BTN Touch");
        sound().playOnce("MonkeyjumpSound");
        call("OnClickOfNewAnimationButton", LaughsAfter, [this] { OnClickOfNewAnimationButton(); });
        _valentine_Heart->setActive(false);
        _valentine_Heart->setActive(ConstantData::ActiveTheme == Themes::TovikValentine);
    }

    void OnClickOfNewAnimationButton() {
        const Laugh& laugh = Laughs[laughed_++ % std::size(Laughs)];
        if (laugh.isMirrored) character().node().setScale({-1, 1});
        tovik().play(laugh.clip);
        sound().speak(laugh.line);
    }

    Child<Node> tray_{this, "BottomPanel"};
    Child<Button> radio_{this, "BottomPanel/RadioButton"};
    Child<Button> monkey_{this, "Things/Monkey"};
    Child<Node> _valentine_Heart{this, "Things/Monkey/Hearts"};
    Ref<Node> ReSpawnObject; // what he has taken from the tray
    std::size_t laughed_ = 0;
};
const ComponentType<MainRoomPerformances> type{"MainRoomPerformances"};

} // namespace
} // namespace abacoro::house
