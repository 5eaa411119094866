/*
 * Runs each object's adaptation through Init(), which lets only the first call pass. UpdateSize()
 * then hands the component found on the same object to SizeHelper, and most versions finish by
 * scaling the position.
 */
#include "ui/SizeSetter.h"

#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatUIMask.h"

void SizeSetter::Init()
{
    if (std::exchange(start, true))
        return;
    UpdateSize();
    if (destroyAfterInit)
        Destroy();
}

// Scales the present values again, even after Init(), and ignores destroyAfterInit. A later Init()
// does nothing.
void SizeSetter::ForceInit()
{
    start = true;
    UpdateSize();
}

void SizeSetter::UpdatePosition()
{
    SizeHelper::RecalculatePosition(GetTransform(), positionFactorType, roundFloatPreference);
}

// Unlike the other setters, this one leaves the position alone.
void ScaleSetter::UpdateSize() { SizeHelper::RecalculateScale(GetTransform(), scaleFactorType, roundFloatPreference); }

void SpriteSetter::UpdateSize()
{
    SizeHelper::RecalculateSizeSprite(Owner()->Get<FlatBaseSprite>(), spriteFactorType, Fit::DontFit,
                                      roundFloatPreference);
    UpdatePosition();
}

void MaskSetter::UpdateSize()
{
    SizeHelper::RecalculateMask(Owner()->Get<FlatUIMask>(), maskFactorType, roundFloatPreference);
    UpdatePosition();
}

void ColliderSetter::UpdateSize()
{
    SizeHelper::RecalculateCollider(Owner()->Get<BoxCollider>(), colliderFactorType, colliderFitType,
                                    roundFloatPreference);
    UpdatePosition();
}
