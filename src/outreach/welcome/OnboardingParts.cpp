// What moves by itself on the welcome pages: entrances, margins, confetti, and the two friends.
#include "content/locale/LocaleManager.h"
#include "core/game/Speech.h"
#include "core/navigation/StackManager.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/text/Text.h"

namespace abacoro::outreach {
namespace {

// Each time it is shown, its node pops up from `OldScale`, or slides to its place from `OldPos` if that is given.
class OnBoardAnimation : public Component {
public:
    void read(const Attributes& attributes) override {
        isPosAnim = attributes.has("OldPos");
        OldPos = attributes.pair("OldPos");
        OldScale = attributes.pair("OldScale", OldScale);
    }

protected:
    void created() override { NewPos = node().anchored(); }
    void activated() override {
        stopTweens(node());
        isPosAnim ? node().setAnchored(OldPos) : node().setScale(OldScale);
        (isPosAnim ? moveTo(node(), NewPos, Slides).ease(Ease::Linear) : scaleTo(node(), 1, Pops).ease(Ease::OutBack))
            .delay(After);
    }

private:
    static constexpr float After = 0.1f, Slides = 0.3f, Pops = 0.4f;
    Vec2 NewPos, OldPos, OldScale{1, 0};
    bool isPosAnim = false;
};

// The child "Icon" stands where only the English text is known to leave room.
class OnBoardingAdjustText : public Component {
protected:
    void activated() override {
        LocaleManager::OnLocaleChangedEvent.subscribe(*this, &OnBoardingAdjustText::UpdateText);
        UpdateText(*LocaleManager::Instance().currentLocale);
    }

private:
    void UpdateText(const Locale& locale) { icon_->setActive(locale.languageLocale == "EN"); }
    Child<Node> icon_{this, "Icon"};
};

// On taller screens the ground rises, and the pages keep away from the upper and the lower edge.
class OnboardingDefaultTextUpdater : public Component {
protected:
    void arrange() override {
        const float aspect = node().rect().w / node().rect().h;
        const Margins margins = aspect < 1.2f     ? Margins{300, 150}
                                : aspect <= 1.35f ? Margins{250, 100}
                                                  : Margins{177, 0};
        if (Ground->size().y == margins.ground) return;
        Ground->setSize({Ground->size().x, margins.ground});
        room_->setSize({0, -2 * margins.inset});
    }

private:
    struct Margins {
        float ground, inset;
    };
    Child<Node> Ground{this, "Ground"}, room_{this, "Room"};
};

// Shoots its child "Confetti" `delay` seconds after it is shown.
class OnboardingConfettiSpawn : public Component {
public:
    void read(const Attributes& attributes) override {
        delay_ = attributes.number("delay");
        audioClip = attributes.text("clip");
    }

protected:
    void activated() override { start(ConfettiAnimationEvent()); }

private:
    Routine ConfettiAnimationEvent() {
        Confetti->setActive(false);
        co_await seconds(delay_);
        Confetti->setActive(true);
        Speech(*this).effect(audioClip);
    }

    Child<Node> Confetti{this, "Confetti"};
    std::string audioClip;
    float delay_ = 0;
};

// A friend points at the page, cheers, rests, and begins again. The second one has a longer `delay`, so that each has
// the word in turn.
class OnboardingCharacters : public Component {
public:
    void read(const Attributes& attributes) override { delay_ = attributes.number("delay"); }

protected:
    void activated() override {
        figure_->clipCompleted.subscribe(*this, &OnboardingCharacters::onCompleted);
        figure_->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
            if (event == "Scale") swell();
        });
        call("AnimationSequence", delay_, [this] { AnimationSequence(); });
    }

private:
    struct Part {
        const char *point, *pointing, *pointed, *cheer, *cheered, *idle, *yeah, *laugh;
    };
    static constexpr Part Tovik{"Onboarding/Tk_N_Point",   "Onboarding/Tk_N_Point_Loop",
                                "Onboarding/Tk_N_Point_R", "Onboarding/Tk_N_Yeah",
                                "Onboarding/Tk_N_Yeah_R",  "Intro/Idle",
                                "Welcome_Tovik_Yeah",      "laughTovik"};
    static constexpr Part Mirel{"Onboarding/Mx_N_Point_Flip",   "Onboarding/Mx_N_Point_Loop_Flip",
                                "Onboarding/Mx_N_Point_R_Flip", "Onboarding/Mx_N_Yeah_Flip",
                                "Onboarding/Mx_N_Yeah_R_Flip",  "Onboarding/Mx_N_Idle",
                                "Welcome_Mirel_Yeah",           "RabbitLaugh"};
    static constexpr int Rests = 4;
    static constexpr float Swollen = 1.1f, Swells = 0.25f, StaysSwollen = 1;

    const Part& part() const { return figure_->figure() == "Tovik" ? Tovik : Mirel; }

    void AnimationSequence() {
        rests_ = 0;
        const Part& acts = part();
        figure_->playInTurn({acts.point, acts.pointing, acts.pointed, acts.cheer, acts.cheer, acts.cheered, acts.idle},
                            true);
        exclaim(part().yeah);
    }
    void onCompleted(const std::string& clip) {
        if (clip == part().pointed) exclaim(part().laugh);
        if (clip == part().idle && ++rests_ == Rests) AnimationSequence();
    }
    void exclaim(const char* clip) {
        const bool isQuiet = !sounds().voiceOf("Tovik") && !sounds().voiceOf("Mirel");
        if (isQuiet && StackManager::isOnTop(node())) Speech(*this).effect(clip);
    }
    void swell() {
        const Ref<Node> holder = node().parent();
        scaleTo(*holder, Swollen, Swells).ease(Ease::Linear).then([holder] {
            scaleTo(*holder, 1, Swells).ease(Ease::Linear).delay(StaysSwollen);
        });
    }

    Child<Figure> figure_{this, ""};
    float delay_ = 0;
    int rests_ = 0;
};

const ComponentType<OnBoardAnimation> entrance{"OnBoardAnimation"};
const ComponentType<OnBoardingAdjustText> icons{"OnBoardingAdjustText"};
const ComponentType<OnboardingDefaultTextUpdater> margins{"OnboardingDefaultTextUpdater"};
const ComponentType<OnboardingConfettiSpawn> confetti{"OnboardingConfettiSpawn"};
const ComponentType<OnboardingCharacters> characters{"OnboardingCharacters"};

} // namespace
} // namespace abacoro::outreach
