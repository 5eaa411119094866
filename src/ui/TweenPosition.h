#pragma once

#include "ui/Tweener.h"

// Moves its object within its parent.
class TweenPosition : public Tweener
{
public:
    static TweenPosition* SetPosition(SceneObject* object, Vector3 position, float duration);

    Vector3 beginPosition, endPosition{1, 1, 1};

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenPosition, beginPosition, endPosition)
};
