#pragma once

#include "ui/Tweener.h"

// Moves its object from the place of beginTransform to that of endTransform. If beginTransform is the object itself,
// each step starts from its present place.
class TweenTransform : public Tweener
{
public:
    static TweenTransform* SetTransform(SceneObject* object, Transform* end, float duration);

    bool ignoreZ = false, ignoreRotation = false; // keeps the object's z; takes beginTransform's rotation
    Ref<Transform> beginTransform, endTransform;

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenTransform, ignoreZ, ignoreRotation, beginTransform, endTransform)
};
