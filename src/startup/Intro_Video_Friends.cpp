#include "startup/Intro_Video_Friends.h"

#include "base/App.h"
#include "content/sound/AudioManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"

namespace abacoro::startup {

namespace {
const ComponentType<Intro_Video_Friends> type{"Intro_Video_Friends"};

// What the two introductions look like: the friends from right to left, their scales, and what lies between them.
struct Look {
    const char *clip, *things;
    float tansa, gorvo, mirel, tovik;
};
constexpr Look Looks[]{{"Intro_Video_TovikMirel", "Texture/StartUp/block_", 0.198f, 0.198f, 0.38f, 0.819f},
                       {"Intro_Video_GorvoTansa", "Texture/StartUp/things_", 0.207f, 0.207f, 0.32f, 0.792f}};

// Taller screens have more grass, and everything stands higher.
struct Heights {
    float widest, ground, content, logo;
};
constexpr Heights ByShape[]{{1.2f, 300, 450, 450}, {1.35f, 250, 400, 400}, {100, 177, 320, 367}};

constexpr float LogoSize = 2, LogoSeconds = 0.6f;
constexpr Ease customScaleCurve = Ease::InOutBack; // a breath in before it grows
} // namespace

void Intro_Video_Friends::created() {
    world().screenChanged.subscribe(*this, &Intro_Video_Friends::ResolutionDetector_OnResolutionChangedEvent);
    ResolutionDetector_OnResolutionChangedEvent();
}

void Intro_Video_Friends::ResolutionDetector_OnResolutionChangedEvent() {
    const Vec2 size = world().canvasSize();
    const float shape = size.x / size.y;
    const Heights& heights = shape < ByShape[0].widest    ? ByShape[0]
                             : shape <= ByShape[1].widest ? ByShape[1]
                                                          : ByShape[2];
    Ground->setSize({Ground->size().x, heights.ground});
    mainContent->setAnchored({mainContent->anchored().x, heights.content});
    _imgLogo->setAnchored({_imgLogo->anchored().x, heights.logo});
}

Routine Intro_Video_Friends::StartVideoAnimations() {
    const Look& look = Looks[videoId - 1];
    mainContent->setActive(true);
    Tovik->clipCompleted.subscribe(*this, [this](const std::string&) { LionAnimationsCompleteCallbacks(); });
    if (videoId == 2) {
        const std::array<Figure*, 4> order{Mirel.get(), Tansa.get(), Gorvo.get(), Tovik.get()};
        for (std::size_t i = 0; i < order.size(); ++i) {
            order[i]->node().setParent(*Char_[i], Node::Keep::LocalPlace);
            order[i]->node().setAnchored({0, 0});
        }
    }
    Tansa->node().setScale(look.tansa);
    Gorvo->node().setScale(look.gorvo);
    Mirel->node().setScale(look.mirel);
    Tovik->node().setScale(look.tovik);
    for (std::size_t i = 0; i < image_.size(); ++i) {
        image_[i]->setImage(look.things + std::to_string(i + 1));
        const float wait = 0.5f + 0.15f * float(i);
        growIn(image_[i]->node(), 0.4f).delay(wait);
        sound("ObjectPopSound", 0.5f, wait);
    }
    sound(look.clip);
    co_await seconds(0.1f);
    // Hidden until now: each jumps onto the grass in the clip itself.
    const std::pair<Figure*, const char*> clips[]{
        {Tansa.get(), "Ta"}, {Gorvo.get(), "G1"}, {Tovik.get(), "Tk"}, {Mirel.get(), "Mx"}};
    for (const auto& [figure, prefix] : clips) {
        figure->node().setActive(true);
        figure->play("New_Intro/" + std::string(prefix) + "_Intro_N" + std::to_string(videoId));
    }
}

void Intro_Video_Friends::sound(const char* clip, float volume, float delay) {
    if (AudioManager::wasSoundEnabled()) voice_->playOnce(sounds().find(clip), volume, delay);
}

void Intro_Video_Friends::end() {
    stopAll();
    voice_->stop();
    LionAnimationsCompleteCallbacks();
}

void Intro_Video_Friends::LionAnimationsCompleteCallbacks() {
    if (std::exchange(isOver_, true)) return;
    const auto goes = [](Node& node) {
        stopTweens(node); // it may still be on its way in
        scaleTo(node, 0, 0.25f).ease(Ease::InBack).delay(0.25f);
    };
    for (const Child<Node>& place : Char_) goes(*place);
    for (const Child<Picture>& thing : image_) goes(thing->node());
    call("OnLoadingAnimationCompletes", 0.55f, [this] { OnLoadingAnimationCompletes(); });
}

void Intro_Video_Friends::OnLoadingAnimationCompletes() {
    progressBar->setOpacity(0);
    moveCanvasTo(*_imgLogo, {0, 0}, 0.4f).ease(Ease::OutCubic);
    fadeTo(*mainContent, 0, 0.4f).ease(Ease::OutCubic).delay(0.2f);
    sound("SlideSound");
    scaleTo(*_imgLogo, LogoSize, LogoSeconds).ease(customScaleCurve);
    loadMainScene(LogoSeconds);
}

} // namespace abacoro::startup
