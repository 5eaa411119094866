#pragma once

#include "ui/Tweener.h"

// Shifts the picture on a ColorQuad or GradientQuad.
class TweenTextureOffset : public Tweener
{
public:
    static TweenTextureOffset* SetOffset(SceneObject* object, Vector2 offset, float duration); // doesn't run the tween

    Vector2 beginOffset, endOffset{1, 1}; // shares of the picture

    Vector2 CurrentOffset() const; // -1, -1 if the object has no ColorQuad
    void SetCurrentOffset(Vector2 offset);

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenTextureOffset, beginOffset, endOffset)
};
