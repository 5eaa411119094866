#pragma once

#include "ui/Tweener.h"

class FlatBaseSprite;

// Changes the size of a picture, but not of what hangs on its object.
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
