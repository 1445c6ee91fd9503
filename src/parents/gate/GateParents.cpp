// Father and mother rise beside the gate and wave, first both, then now and again one of them: a child who cannot read
// sees whom to fetch.
#include "data/ConstantData.h"
#include "parents/WavingParent.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::parents {
namespace {

constexpr float ComeAfter = 0.5f, Rise = 0.3f, RiseTo = -100, Waves = 3, FirstAgain = 6, Again = 8;

class GateParents : public Component {
protected:
    void started() override { start(greet()); }

private:
    Routine greet() {
        co_await seconds(ComeAfter);
        for (Figure* parent : {dad_.get(), mom_.get()}) {
            parent->node().setActive(true);
            moveYTo(parent->node(), RiseTo, Rise).ease(Ease::Linear).then([this, parent = Ref<Figure>(parent)] {
                start(wave(parent, Waves));
            });
        }
        callEvery("CallRandomHiAnim", FirstAgain, Again,
                  [this] { start(wave(ConstantData::GetRandomBoolean() ? mom_ : dad_, Waves)); });
    }

    Child<Figure> dad_{this, "Father_Hi_Pose"}, mom_{this, "Mom"};
};

const ComponentType<GateParents> type{"GateParents"};

} // namespace
} // namespace abacoro::parents
