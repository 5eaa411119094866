#pragma once

#include "ui/Tweener.h"

// Moves its object within its parent.
class TweenPosition : public Tweener
{
public:
    static TweenPosition* SetPosition(SceneObject* object, Vector3 position, float duration);

    Vector3 beginPosition, endPosition{1, 1, 1};
    bool useAbsolutePosValues = false;     // true: the positions are used unchanged
    bool needRecalculatePositions = false; // true: scaled from the interface's designed size to its actual size

    void OnCreate() override;

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    Vector3 Recalculated(Vector3 position) const;

    REFLECT_IN_SOURCE(TweenPosition)
};
