// The app's two scenes, and who belongs to them. The start-up scene is loaded first and stays until the main scene is
// there; both are loaded once.
#pragma once

#include <functional>
#include <string>

#include "base/Registry.h"
#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

enum class Scene {
    Lasting, // lives through the change of scene
    StartUp,
    Main,
};

// The order in which the parts of a scene start. A subsystem with several parts counts on from its own number.
enum ScenePlace : int {
    Canvas = 0, // first of all, what the others are shown on
    PlayerData = 100,
    Texts = 200,
    Packs = 300,
    Sound = 400,
    Navigation = 500,
    Characters = 600,
    Hub = 700,
    GrownUps = 800,
};

// Something that is there from the start of a scene. It registers in its own file:
//     const Registered<ScenePart> part{manager<AudioManager>(ScenePlace::Sound, "AudioManager")};
//     const Registered<ScenePart> part{placedScreen(ScenePlace::Hub, "Templates/UIScreens/MainScreen")};
struct ScenePart {
    int place = 0;
    Scene scene = Scene::Main;
    std::function<void(Node& scene)> make;
};

// A component on a node of its own, without a look.
template <class Manager> ScenePart manager(int place, std::string node, Scene scene = Scene::Main) {
    return {place, scene, [node](Node& parent) { parent.addChild(node).add<Manager>(); }};
}
// A template on the canvas that all screens share. Its node stays hidden if the template says so.
ScenePart placedScreen(int place, std::string path);

// Starts the app, with the start-up scene or right in the main one. The stage, the storage and the content are open.
enum class StartAt { StartUpScene, MainScene };
void startApp(StartAt where = StartAt::StartUpScene);

// The way out of the start-up scene, which goes on for so many seconds, while the pictures of the main scene are read,
// and then dissolves into it. Only the first call does something.
void loadMainScene(float wait = 0.1f);

} // namespace abacoro
