#pragma once

#include "ui/Tweener.h"

// Turns by the angles, so a full turn is one too.
class TweenRotation : public Tweener
{
public:
    static TweenRotation* SetRatation(SceneObject* object, Vector3 degrees, float duration);

    Ref<Transform> targetTransform; // none: its own object
    Vector3 endRotation{1, 1, 1}, beginRotation; // degrees

    Transform* TargetTransform() const { return targetTransform ? targetTransform.Get() : GetTransform(); }

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenRotation, targetTransform, endRotation, beginRotation)
};
