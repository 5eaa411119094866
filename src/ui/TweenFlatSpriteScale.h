#pragma once

#include "ui/Tweener.h"

class FlatBaseSprite;

// Changes the scale of a sprite, but not of its object's children.
class TweenFlatSpriteScale : public Tweener
{
public:
    Vector2 endScale, beginScale;

    FlatBaseSprite* Sprite() const;

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    Ref<FlatBaseSprite> sprite; // none: its own object's

    REFLECT(TweenFlatSpriteScale, endScale, beginScale, sprite)
};
