#include "core/App.h"

#include "core/GameUIController.h"
#include "stage/Probe.h"
#include "stage/Template.h"
#include "stage/World.h"

namespace abacoro {

namespace {
const Registered<ScenePart> canvas{
    {ScenePlace::Canvas, Scene::Main, [](Node& scene) { spawn("Templates/Scenes/MainCanvas", scene); }}};

Ref<Node> startUpScene, mainScene;

// Everything of the scene is there before the first part wakes up; then they wake in their order.
Node* load(Scene scene, const char* name) {
    Node& root = world().canvas().addChild(name);
    root.setActive(false);
    root.setAnchors({0, 0}, {1, 1});
    root.setSize({0, 0});
    for (const ScenePart& part : Registered<ScenePart>::all())
        if (part.scene == scene) part.make(root);
    // What managers there are is ready before the first screen.
    if (Node* canvas = root.find("UICanvas")) canvas->toFront();
    root.setActive(true);
    return &root;
}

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
    if (where == StartAt::StartUpScene) startUpScene = load(Scene::StartUp, "StartUpScene");
    if (!startUpScene || startUpScene->childCount() == 0) loadMainScene();
}

void loadMainScene() {
    if (mainScene) return;
    mainScene = load(Scene::Main, "MainScene");
    if (startUpScene) startUpScene->destroy();
}

} // namespace abacoro
