#pragma once

class SceneObject;

// All the particles of an effect at once.
class GameObjectAnimationExtension
{
public:
    static void PlayFX(const SceneObject* object);
    static void StopFX(const SceneObject* object, bool clear = false); // clear: also those that are out already
};
