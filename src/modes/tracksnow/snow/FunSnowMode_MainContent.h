// The story of the snowy hill, which never ends: four sums take Tovik from flag to flag, he rides down the other side,
// has a snowball fight there, and behind his last snowball all begins again.
#pragma once

#include "modes/tracksnow/snow/AnswerPanelAnimation.h"
#include "modes/tracksnow/snow/PlaySectionRandomSpawn.h"

namespace abacoro::tracksnow::snow {

class FunSnowMode_MainContent : public Component {
public:
    static inline Ref<FunSnowMode_MainContent> instance;

    const QuestionAnswerGeneration& sums() const { return *sums_; }
    const AnswerPanelAnimation& panel() const { return *panel_; }
    const PlaySectionRandomSpawn& playSection() const { return *playSection_; }

protected:
    void created() override;
    void started() override;
    void arrange() override;

private:
    Routine TranstitionCamera();
    void beginClimb();
    void SnowBallClick(bool isRight);
    Routine climb(int flag);
    Routine ride();
    Routine coverScreen(Vec2 from);
    Machine& flag(int number) const;

    Child<Node> movingBg_{this, "View/Bg"};
    Child<Node> mountains_{this, "View/Mountains"};
    Child<Node> collectable_{this, "View/Bg/CollectableObj"};
    Child<Node> penguin_{this, "View/Bg/PenguinParent"};
    Child<Node> slideDownPath_{this, "View/Bg/Track/slideDownPath"};
    Child<TovikAnimation> tovik_{this, "View/Bg/Track/Tovik"};
    Child<PlaySectionRandomSpawn> playSection_{this, "View/Bg/PlaySection"};
    Child<AnswerPanelAnimation> panel_{this, "View/AnswerPanel"};
    Child<QuestionAnswerGeneration> sums_{this, "View/Bg/Sums"};
    Child<Node> lastBall_{this, "LastBall"}, flurry_{this, "Flurry"};
    Speech speech_{*this};

    ActiveSlideDownObject vehicle_ = ActiveSlideDownObject::Ski;
    bool isWalking_ = false;
};

} // namespace abacoro::tracksnow::snow
