// Small components by which a template begins and ends an effect without any code.
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"

namespace abacoro {
namespace {

// Ends an effect after twice `delay` seconds. One from the pool leaves its parent halfway, so that it plays out where
// it is; with despawn="no" it stays with its parent and is destroyed.
class DestroyObject : public Component {
public:
    void read(const Attributes& attributes) override {
        Delay = attributes.number("delay");
        despawn = attributes.yes("despawn", true);
    }

protected:
    void activated() override { start(DespawnObject()); }

private:
    Routine DespawnObject() {
        co_await seconds(Delay);
        if (despawn) node().setParent(ParticleSpawner::Instance().node());
        co_await seconds(Delay);
        if (despawn)
            ParticleSpawner::Instance().Despawn(node());
        else
            node().destroy();
    }

    float Delay = 0;
    bool despawn = true;
};

// Hides its node `delay` seconds after it was shown, each time.
class DeactivateParticle : public Component {
public:
    void read(const Attributes& attributes) override { delay = attributes.number("delay", delay); }

protected:
    void activated() override { start(hide()); }

private:
    Routine hide() {
        co_await seconds(delay);
        node().setActive(false);
    }

    float delay = 1;
};

// Beside a <Button/>: a press plays the child `particle` from its beginning, where the child `position` is now.
class EnableParticle_Bubble : public Component {
public:
    void read(const Attributes& attributes) override {
        particle_ = attributes.text("particle");
        position_ = attributes.text("position");
    }

protected:
    void created() override { button_->clicked.subscribe(*this, &EnableParticle_Bubble::EnableParticle); }

private:
    void EnableParticle() {
        Node& effect = node().need(particle_);
        effect.setActive(false);
        effect.setPosition(node().need(position_).position());
        effect.setActive(true);
    }

    Child<Button> button_{this, ""};
    std::string particle_, position_;
};

const ComponentType<DestroyObject> endType{"DestroyObject"};
const ComponentType<DeactivateParticle> hideType{"DeactivateParticle"};
const ComponentType<EnableParticle_Bubble> playType{"EnableParticle_Bubble"};

} // namespace
} // namespace abacoro
