#pragma once

#include "ui/Tweener.h"

// Moves between two other places. With its own as the begin, it closes in on the end.
class TweenTransform : public Tweener
{
public:
    static TweenTransform* SetTransform(SceneObject* object, Transform* end, float duration);

    bool ignoreZ = false, ignoreRotation = false; // keeps its z; turns as the begin
    Ref<Transform> beginTransform, endTransform;

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenTransform, ignoreZ, ignoreRotation, beginTransform, endTransform)
};
