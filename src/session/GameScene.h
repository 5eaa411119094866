#pragma once

#include <cstdint>
#include <functional>
#include <string>

class SceneObject;

enum class LoadSceneMode : int32_t
{
    Single, // the scenes before it leave once it has something to show
    Additive
};

// What the program can open by its name. Whoever knows how says so with a static object.
class GameScene
{
public:
    // `open` puts its objects into the game, and gives the one that holds them. `isShown` is asked once a frame.
    GameScene(const std::string& name, SceneObject* (*open)(), bool (*isShown)());

    static std::function<bool()> Open(const std::string& name, LoadSceneMode mode); // whether it is shown

private:
    SceneObject* (*open)();
    bool (*isShown)();
};
