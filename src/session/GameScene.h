#pragma once

#include <cstdint>
#include <functional>
#include <string>

class SceneObject;

enum class LoadSceneMode : int32_t
{
    Single, // the scenes opened earlier are destroyed once this one is shown
    Additive
};

// A scene that the program can open by its name. Each scene is registered by a static object of this class.
class GameScene
{
public:
    // `open` creates the scene's objects and returns the one that holds them. `isShown` returns whether the scene can
    // be seen yet.
    GameScene(const std::string& name, SceneObject* (*open)(), bool (*isShown)());

    // Returns isShown, or an empty function if the name is unknown.
    static std::function<bool()> Open(const std::string& name, LoadSceneMode mode);

private:
    SceneObject* (*open)();
    bool (*isShown)();
};
