#pragma once

#include "ui/Tweener.h"

// Turns an object by interpolating the angles, so that 0 to 360 degrees is a full turn.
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
