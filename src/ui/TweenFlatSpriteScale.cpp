#include "ui/TweenFlatSpriteScale.h"

#include "render/FlatBaseSprite.h"

FlatBaseSprite* TweenFlatSpriteScale::Sprite() const { return sprite ? sprite.Get() : Owner()->Get<FlatBaseSprite>(); }

void TweenFlatSpriteScale::TweenUpdateRuntime(float value, bool)
{
    if (FlatBaseSprite* target = Sprite())
        target->SetScale(Lerp(beginScale, endScale, value));
}
