// The bunny that pops out of the snow, and the penguin that slides over the ice.
#include "modes/tracksnow/snow/CastMember.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

class BunnyAnimation : public CastMember {
public:
    bool isThereAtFirst() const override { return evenOdds(); }
    bool isThereAtOnce() const override { return true; }

protected:
    void created() override {
        CastMember::created();
        idling_->variantEnded.subscribe(*this, [this] {
            if (++bunnyGoDown_ == VariantsUntilBored && allowInput) act(goDown(BoredSeconds));
        });
        sounds_->sounded.subscribe(*this, [this](std::string_view sound) {
            if (sound != "Bunny_Shaking_Snow") return;
            sounds_->utter("rabbit_laugh");
            puff("bunnyBrushOff", hitPos());
        });
    }

    void activated() override {
        allowInput = true;
        popUp(PopSeconds);
        figure_->playInTurn({"Bunny_Pop_Up", "Bunny_Idle"});
    }

    Routine struck() override {
        figure_->playInTurn({"Bunny_Hit", "Bunny_Idle"});
        co_await seconds(StaysAfterHit);
        co_await goDown(PopSeconds);
    }

private:
    static constexpr float PopSeconds = 0.2f, BoredSeconds = 0.5f, StaysAfterHit = 4;
    static constexpr int VariantsUntilBored = 2;

    Routine goDown(float time) {
        allowInput = false;
        figure_->play("Bunny_Pop_Down");
        puff("Tovik_SLider_Snow_1", node());
        co_await scaleTo(node(), 0, time).ease(Ease::InBack);
        node().setActive(false);
    }

    Child<Figure> figure_{this, "Figure"};
    Child<IdleRotation> idling_{this, "Figure"};
    Child<ClipSounds> sounds_{this, "Figure"};
    int bunnyGoDown_ = 0; // over all its visits, so that it leaves by itself only once
};

class PenguinAnimation : public CastMember {
public:
    Node* openToThrow() const override { return node().anchored().x > SafeUpTo ? CastMember::openToThrow() : nullptr; }

protected:
    // Every other pair of his steps sounds different.
    void created() override {
        CastMember::created();
        figure_->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) {
            const bool isOdd = stepPairs_ % 2 == 1;
            if (event == "LeftStep") sounds_->utter(isOdd ? "Penguin_Slow_Walk_3" : "Penguin_Slow_Walk_1");
            if (event != "RightStep") return;
            sounds_->utter(isOdd ? "Penguin_Slow_Walk_4" : "Penguin_Slow_Walk_2");
            ++stepPairs_;
        });
    }

    // The first time he is found on his way.
    void activated() override {
        goesRight_ = !goesRight_;
        node().setScale({goesRight_ ? -1.f : 1.f, 1});
        if (!std::exchange(fromCreation_, false)) node().setAnchored({goesRight_ ? LeftEnd : RightEnd, SlidesAt});
        allowInput = true;
        stepPairs_ = 0;
        slide_ = &Slides[evenOdds()];
        figure_->play(slide_->loop);
        act(leaveTo(end(), SlideSpeed));
    }

    Routine struck() override {
        stopTweens(node());
        figure_->playInTurn({slide_->hit, "Penguin_Run"});
        co_await seconds(RunsAfter);
        moveYTo(node(), RunsAt, 0.2f).ease(Ease::Linear);
        co_await leaveTo(end(), RunSpeed);
    }

private:
    struct Slide {
        const char *loop, *hit;
    };
    static constexpr Slide Slides[] = {{"Penguin_Slide_1", "Penguin_Slide_1_Hit"},
                                       {"Penguin_Slide_2", "Penguin_Slide_2_Hit"}};
    static constexpr float LeftEnd = 1136, RightEnd = 3854, SafeUpTo = 2735, SlidesAt = 254, RunsAt = 240;
    static constexpr float SlideSpeed = 50, RunSpeed = 300, RunsAfter = 0.5f;

    float end() const { return goesRight_ ? RightEnd : LeftEnd; }

    Child<Figure> figure_{this, "Figure"};
    Child<ClipSounds> sounds_{this, "Figure"};
    const Slide* slide_ = Slides;
    int stepPairs_ = 0;
    bool goesRight_ = false, fromCreation_ = true;
};

const ComponentType<BunnyAnimation> bunnyType{"BunnyAnimation"};
const ComponentType<PenguinAnimation> penguinType{"PenguinAnimation"};

} // namespace
} // namespace abacoro::tracksnow::snow
