#include "core/game/effects/BalloonPanel.h"

#include <algorithm>
#include <array>

#include "base/Chance.h"
#include "core/game/AnimationEventManager.h"
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Particles.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

const ComponentType<BalloonPanel> type{"BalloonPanel"};

struct Skin {
    const char* picture;
    Color shreds;
};
constexpr std::array<Skin, 7> Skins{{{"Texture/Balloons/balloon_blue", {0.16f, 0.62f, 0.96f}},
                                     {"Texture/Balloons/balloon_red", {0.96f, 0.26f, 0.3f}},
                                     {"Texture/Balloons/balloon_green", {0.3f, 0.75f, 0.2f}},
                                     {"Texture/Balloons/balloon_pink", {1, 0.43f, 0.71f}},
                                     {"Texture/Balloons/balloon_yellow", {1, 0.84f, 0.18f}},
                                     {"Texture/Balloons/balloon_purple", {0.6f, 0.38f, 0.95f}},
                                     {"Texture/Balloons/balloon_orange", {1, 0.57f, 0.15f}}}};
constexpr std::array Faces{"Texture/GoodJob/face_1", "Texture/GoodJob/face_2", "Texture/GoodJob/face_3",
                           "Texture/GoodJob/face_4", "Texture/GoodJob/face_5"};
constexpr std::array<Vec2, BalloonPanel::Count> Places{
    {{-315, 72}, {-161, 47}, {-2, 43}, {156, 47}, {318, 70}, {-260, -109}, {-97, -140}, {73, -134}, {241, -109}}};
constexpr float RiseApart = 0.15f, RiseTakes = 1, FadeTakes = 0.1f;

} // namespace

void BalloonPanel::created() {
    const auto skins = shuffled(Skins);
    const auto faces = shuffled(Faces);
    const auto places = shuffled(Places);
    for (std::size_t i = 0; i < places.size(); ++i) {
        Node& balloon = node().need("Balloon_" + std::to_string(i + 1));
        const Skin& skin = skins[i % skins.size()];
        const bool hasFace = i < faces.size();
        balloon.setAnchored(places[i]);
        balloon.need<Picture>("ReleaseImage").setImage(skin.picture);
        balloon.need("ReleaseImage/Icon").setActive(hasFace);
        if (hasFace) balloon.need<Picture>("ReleaseImage/Icon").setImage(faces[i]);
        balloon.need<Button>().clicked.subscribe(*this, [this, i] { tapped.raise(int(i)); });
        balloons_.push_back({balloon, skin.shreds, hasFace});
    }
}

void BalloonPanel::activated() {
    AnimationEventManager::OnAnimationEventFire.subscribe(*this, &BalloonPanel::OnAnimationEventFire);
}

Routine BalloonPanel::MoveBalloonTop() {
    for (int n = 1; const Balloon& balloon : balloons_) {
        balloon.node->setActive(true);
        Machine& machine = balloon.node->need<Machine>();
        machine.set("Idle", n % 2);
        speech_.effect("BalloonSpawn_" + std::to_string(n++));
        co_await seconds(RiseApart);
    }
    co_await seconds(RiseTakes);
    for (const Balloon& balloon : balloons_) balloon.node->need<Button>().interactable = true;
}

Node* BalloonPanel::left() const {
    const auto isWhole = [](const Balloon& one) { return one.node->need<Button>().interactable; };
    const auto whole = std::ranges::find_if(balloons_, isWhole);
    return whole == balloons_.end() ? nullptr : whole->node.get();
}

bool BalloonPanel::take(const Balloon& balloon) {
    if (!std::exchange(balloon.node->need<Button>().interactable, false)) return false;
    balloon.node->catchesTouches = false;
    return true;
}

bool BalloonPanel::fade(int which) {
    const Balloon& balloon = balloons_.at(std::size_t(which));
    if (!take(balloon)) return false;
    burst(balloon, "GoodJob/balloonParticles", FadeTakes);
    return true;
}

bool BalloonPanel::pop(int which) {
    const Balloon& balloon = balloons_.at(std::size_t(which));
    if (!take(balloon)) return false;
    if (balloon.hasFace)
        release(balloon);
    else
        burst(balloon, "GoodJob/balloonParticles");
    return true;
}

// It flies away from the middle of the bunch.
void BalloonPanel::release(const Balloon& balloon) {
    const Vec2 place = balloon.node->anchored();
    ParticleSpawner::Instance().Spawn("GoodJob/balloonParticles_Char", node(), place);
    lstReleaseSequence.push_back(balloon);
    balloon.node->toFront();
    Machine& machine = balloon.node->need<Machine>();
    machine.set("Release", (place.y > 0 ? 1 : 3) + (place.x > 0 ? 1 : 0));
    speech_.effect("balloonpopChar");
    speech_.effect("BalloonRealeaseSound");
}

void BalloonPanel::burst(const Balloon& balloon, std::string_view effect, float fades) {
    if (Node* shreds = ParticleSpawner::Instance().Spawn(effect, node())) {
        shreds->setPosition(balloon.node->need("ReleaseImage").position());
        for (Particles* part : shreds->need("p-1").allInChildren<Particles>()) part->tint = balloon.color;
    }
    const auto hide = [gone = balloon.node] { gone->setActive(false); };
    if (fades > 0)
        fadeTo(*balloon.node, 0, fades).then(hide);
    else
        hide();
    speech_.effect("BalloonBurst");
}

void BalloonPanel::OnAnimationEventFire(std::string param) {
    if (param != "ReleaseBalloonEnd" || lstReleaseSequence.empty()) return;
    burst(lstReleaseSequence.front(), "GoodJob/balloonParticles_Char_End");
    lstReleaseSequence.pop_front();
}

} // namespace abacoro
