/*
 * Scales places and sizes by the ratio between the interface's actual and designed size. Factors()
 * supplies the two ratios, Multipliers() picks from them by SizeFactor, and RecalculatePosition()
 * multiplies and then rounds. The functions for objects read the present value, send it through
 * these steps and write it back. They keep no original value, so a second call scales the result
 * of the first: with a factor of 1.5, 100 becomes 150 and then 225.
 */
#include "ui/SizeHelper.h"

#include "engine/Camera.h"
#include "engine/Particles.h"
#include "engine/Physics.h"
#include "engine/Scene.h"
#include "render/ColorQuad.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIMask.h"
#include "ui/Grid.h"
#include "ui/ScreenDimentions.h"
#include "ui/TweenFOV.h"

#include <algorithm>
#include <cmath>

REFLECT_FIELDS(SizeHelperSettings, baseHeight, baseWidth)

void SizeHelperSettings::Turn(bool isUpright)
{
    // The braces make minmax return copies. With two plain arguments it would return references to
    // the fields, and the first assignment could change the value needed by the second. From 1136
    // and 640, a wide screen gets a height of 640 and a width of 1136.
    const auto [shorter, longer] = std::minmax({baseHeight, baseWidth});
    baseHeight = isUpright ? longer : shorter;
    baseWidth = isUpright ? shorter : longer;
}

// ---- Factors ----

Vector2 SizeHelper::Factors()
{
    static uint32_t game = 0;
    static Vector2 factors;
    // The factors are computed again only when the scene number differs from the stored one, so a
    // Turn() after that has no effect on them until the number changes. An upright window of 1080
    // x 1920 gives a layout of 735 x 1308, and with a design of 640 x 1136 factors of about 1.148
    // and 1.151.
    if (game != Scene::Number())
    {
        const SizeHelperSettings* design = SizeHelperSettings::Instance();
        game = Scene::Number();
        factors = {static_cast<float>(ScreenDimentions::Width()) / static_cast<float>(design->baseWidth),
                   static_cast<float>(ScreenDimentions::Height()) / static_cast<float>(design->baseHeight)};
    }
    return factors;
}

float SizeHelper::MaxFactor() { return std::max(WidthFactor(), HeightFactor()); }
float SizeHelper::MinFactor() { return std::min(WidthFactor(), HeightFactor()); }

// ---- Values ----

float SizeHelper::RoundFloat(float value, RoundFloatEnum roundPreference)
{
    // DontRoundFloat is -1 and ends here, as does a number outside the enum's range.
    if (roundPreference < RoundFloatEnum::RoundToInteger || roundPreference > RoundFloatEnum::RoundTo4DiginAfterPoint)
        return value;
    // The enum's value is the exponent: for one decimal, power is 10, and 2.37 becomes 23.7, then
    // 24, then 2.4.
    const float power = std::pow(10.0f, static_cast<float>(roundPreference));
    return std::round(value * power) / power;
}

Vector2 SizeHelper::RoundVector2(Vector2 vector, RoundFloatEnum roundPreference)
{
    return {RoundFloat(vector.x, roundPreference), RoundFloat(vector.y, roundPreference)};
}

Vector3 SizeHelper::RoundVector3(Vector3 vector, RoundFloatEnum roundPreference)
{
    return {RoundVector2({vector.x, vector.y}, roundPreference), RoundFloat(vector.z, roundPreference)};
}

// Returns the multipliers for x and y. MirrorTwoFactor swaps them, which suits an object whose own
// x axis runs along the screen's height.
static Vector2 Multipliers(SizeFactor type)
{
    const auto [width, height] = SizeHelper::Factors();
    const float larger = SizeHelper::MaxFactor(), smaller = SizeHelper::MinFactor();
    switch (type)
    {
    case SizeFactor::One: break;
    case SizeFactor::MaxFactor: return {larger, larger};
    case SizeFactor::MinFactor: return {smaller, smaller};
    case SizeFactor::TwoFactor: return {width, height};
    case SizeFactor::HeightFactor: return {height, height};
    case SizeFactor::WidthFactor: return {width, width};
    case SizeFactor::MirrorTwoFactor: return {height, width};
    case SizeFactor::OnlyWidhtFactor: return {width, 1};
    case SizeFactor::OnlyHeightFactor: return {1, height};
    }
    // One arrives here, and so does a number that isn't in the enum: the size stays as it is.
    return {1, 1};
}

Vector3 SizeHelper::RecalculateByFactor(Vector3 baseValue, SizeFactor type)
{
    // The third multiplier is 1, so a factor never changes the depth.
    return Scaled(baseValue, {Multipliers(type), 1});
}

float SizeHelper::RecalculateValue(float value, SizeFactor factorType)
{
    using enum SizeFactor;
    // These types have the same multiplier for x and y, so x can stand for both. The others, One
    // included, return the value unchanged.
    const bool isForAllSides =
        factorType == MaxFactor || factorType == MinFactor || factorType == HeightFactor || factorType == WidthFactor;
    return isForAllSides ? value * Multipliers(factorType).x : value;
}

// A fitted side is replaced and not multiplied, so whatever a factor did to it before is lost; the
// other sides pass through. With an interface width of 1308, Fit::Width sets x to 1308, or to 654
// if half is true.
Vector3 SizeHelper::RecalculateByFit(Vector3 baseValue, Fit type, bool half)
{
    const float share = half ? 0.5f : 1;
    if (type == Fit::Width || type == Fit::Full)
        baseValue.x = static_cast<float>(ScreenDimentions::Width()) * share;
    if (type == Fit::Height || type == Fit::Full)
        baseValue.y = static_cast<float>(ScreenDimentions::Height()) * share;
    return baseValue;
}

Vector3 SizeHelper::RecalculatePosition(Vector3 position, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    // Rounding comes last and includes z: a depth of 0.4 becomes 0 with RoundToInteger, although
    // no factor touched it.
    return RoundVector3(RecalculateByFactor(position, factorType), roundPreference);
}

// ---- Objects ----

static Vector2 Recalculated(Vector2 size, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    return SizeHelper::RecalculatePosition(Vector3(size), factorType, roundPreference).XY();
}

void SizeHelper::RecalculatePosition(Transform* transform, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    if (transform)
        transform->SetLocalPosition(RecalculatePosition(transform->LocalPosition(), factorType, roundPreference));
}

void SizeHelper::RecalculateScale(Transform* transform, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    if (transform)
        transform->SetLocalScale(RecalculatePosition(transform->LocalScale(), factorType, roundPreference));
}

void SizeHelper::RecalculateSizeSprite(FlatBaseSprite* sprite, SizeFactor factorType, Fit fitType,
                                       RoundFloatEnum roundPreference)
{
    if (!sprite)
        return;
    // Passes true for half, so a fitted side's scale becomes half the interface's length, whereas
    // RecalculateCollider() uses the whole length.
    const Vector3 scale = RecalculateByFit(RecalculateByFactor(sprite->Scale(), factorType), fitType, true);
    sprite->SetScale(RoundVector2({scale.x, scale.y}, roundPreference));
}

void SizeHelper::RecalculateSizeSpriteFromTexture(FlatSpriteFromTexture* sprite, SizeFactor factorType, Fit fitType,
                                                  RoundFloatEnum roundPreference)
{
    if (!sprite)
        return;
    // Must come first, so that the scale read by RecalculateSizeSprite() is the one the sprite has
    // after building.
    sprite->ForceBuild();
    RecalculateSizeSprite(sprite, factorType, fitType, roundPreference);
}

void SizeHelper::RecalculateSizeSlicedSprite(FlatSizedSprite* sprite, SizeFactor factorType,
                                             RoundFloatEnum roundPreference)
{
    if (sprite)
        sprite->SetDimensions(Recalculated(sprite->Dimensions(), factorType, roundPreference));
}

void SizeHelper::RecalculateSizeText(FlatTextMesh* label, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    if (label)
        label->SetScale(Recalculated(label->Data().scale, factorType, roundPreference));
}

void SizeHelper::RecalculateMask(FlatUIMask* mask, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    if (!mask)
        return;
    mask->size = Recalculated(mask->size, factorType, roundPreference);
    // Has to follow the assignment, so that the mask is built with its new size.
    mask->Build();
}

void SizeHelper::RecalculateCollider(BoxCollider* collider, SizeFactor factorType, Fit fitType,
                                     RoundFloatEnum roundPreference)
{
    if (!collider)
        return;
    // The fit applies to the size only. The centre is just scaled by the factor, so a collider
    // that is off its object's middle stays so after fitting.
    const Vector3 size = RecalculateByFit(RecalculateByFactor(collider->Size(), factorType), fitType, false);
    collider->SetBox(RecalculatePosition(collider->Centre(), factorType, roundPreference),
                     RoundVector3(size, roundPreference));
}

void SizeHelper::RecalculateSizeParticleSystem(ParticleSystem* particles, SizeFactor factorType,
                                               RoundFloatEnum roundPreference)
{
    if (!particles)
        return;
    // The transform and the particles' own size range are both scaled. With a type such as
    // TwoFactor only the transform is, since RecalculateValue() leaves single numbers alone, but
    // the range is still rounded.
    RecalculateScale(particles->GetTransform(), factorType, roundPreference);
    for (float* size : {&particles->size.min, &particles->size.max})
        *size = RoundFloat(RecalculateValue(*size, factorType), roundPreference);
}

void SizeHelper::RecalculateSizeColorQuad(ColorQuad* quad, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    if (quad)
        quad->SetSize(Recalculated(quad->Size(), factorType, roundPreference));
}

void SizeHelper::RecalculateSizeGradientQuad(GradientQuad* quad, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    RecalculateSizeColorQuad(quad, factorType, roundPreference);
}

void SizeHelper::RecalculateGrid(Grid* grid, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    if (!grid)
        return;
    // Width and height go through together as x and y, so that types which treat them differently
    // work here too.
    const Vector2 cell = Recalculated({grid->cellWidth, grid->cellHeight}, factorType, roundPreference);
    grid->cellWidth = cell.x;
    grid->cellHeight = cell.y;
}

void SizeHelper::RecalculateFOV(Camera* camera, SizeFactor factorType, RoundFloatEnum roundPreference)
{
    // An angle is a single number, so only the types with one multiplier for both sides scale it;
    // with the others it is merely rounded.
    if (camera)
        TweenFOV::SetFieldOfView(
            *camera, RoundFloat(RecalculateValue(TweenFOV::FieldOfView(*camera), factorType), roundPreference));
}
