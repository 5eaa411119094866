#pragma once

class SceneObject;

// Starts or stops all particle systems of an effect.
class GameObjectAnimationExtension
{
public:
    static void PlayFX(const SceneObject* object);
    static void StopFX(const SceneObject* object, bool clear = false); // clear: also removes existing particles
};
