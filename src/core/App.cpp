#include "core/App.h"

#include "core/GameUIController.h"
#include "stage/Probe.h"
#include "stage/Template.h"
#include "stage/Tween.h"
#include "stage/World.h"

namespace abacoro {

namespace {
const Registered<ScenePart> canvas{
    {ScenePlace::Canvas, Scene::Main, [](Node& scene) { spawn("Templates/Scenes/MainCanvas", scene); }}};

Ref<Node> startUpScene, mainScene;

constexpr float DissolveSeconds = 0.35f;

// Everything of a scene is there before the first part wakes up; then they wake in their order.
Node& sleeping(const char* name) {
    Node& root = world().canvas().addChild(name);
    root.setActive(false);
    root.setAnchors({0, 0}, {1, 1});
    root.setSize({0, 0});
    return root;
}

void wake(Node& root) {
    // What managers there are is ready before the first screen.
    if (Node* canvas = root.find("UICanvas")) canvas->toFront();
    root.setActive(true);
}

Node& load(Scene scene, const char* name) {
    Node& root = sleeping(name);
    for (const ScenePart& part : Registered<ScenePart>::all())
        if (part.scene == scene) part.make(root);
    wake(root);
    return root;
}

// Lives on the start-up scene, whose picture goes on while the main scene is put together beneath it, a part a frame.
class SceneChange : public Component {
public:
    float leastSeconds = 0;

protected:
    void started() override { start(change()); }

private:
    Routine change() {
        Node& root = *mainScene;
        const double begun = world().clock.game;
        for (const ScenePart& part : Registered<ScenePart>::all()) {
            if (part.scene != Scene::Main) continue;
            part.make(root);
            co_await nextFrame();
        }
        wake(root);
        do co_await nextFrame(); // the longest of all frames does not count for what follows
        while (world().clock.game < begun + leastSeconds);
        co_await fadeTo(node(), 0, DissolveSeconds);
        node().destroy();
    }
};

const Probe begin{"start", [](std::string_view where) {
                      startApp(where == "hub" ? StartAt::MainScene : StartAt::StartUpScene);
                      return std::string();
                  }};
} // namespace

ScenePart placedScreen(int place, std::string path) {
    return {place, Scene::Main, [path](Node& scene) { spawn(path, *scene.find("UICanvas")); }};
}

void startApp(StartAt where) {
    load(Scene::Lasting, "Lasting");
    if (where == StartAt::StartUpScene)
        startUpScene = load(Scene::StartUp, "StartUpScene");
    else
        mainScene = load(Scene::Main, "MainScene");
}

void loadMainScene(float leastSeconds) {
    if (mainScene) return;
    mainScene = sleeping("MainScene");
    startUpScene->add<SceneChange>().leastSeconds = leastSeconds;
}

} // namespace abacoro
