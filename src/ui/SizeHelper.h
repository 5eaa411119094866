#pragma once

#include "core/ScriptableSingleton.h"
#include "engine/Maths.h"
#include "engine/Reflect.h"

class BoxCollider;
class Camera;
class ColorQuad;
class FlatBaseSprite;
class FlatSizedSprite;
class FlatSpriteFromTexture;
class FlatTextMesh;
class FlatUIMask;
class GradientQuad;
class Grid;
class ParticleSystem;
class Transform;

ENUM(SizeFactor, One = 0, MaxFactor = 1, MinFactor = 2, TwoFactor = 3, HeightFactor = 4, WidthFactor = 5,
     MirrorTwoFactor = 6, OnlyWidhtFactor = 7, OnlyHeightFactor = 8)

// The number of decimals kept.
ENUM(RoundFloatEnum, DontRoundFloat = -1, RoundToInteger = 0, RoundTo1DiginAfterPoint = 1, RoundTo2DiginAfterPoint = 2,
     RoundTo3DiginAfterPoint = 3, RoundTo4DiginAfterPoint = 4)

ENUM(Fit, DontFit = 0, Height = 1, Width = 2, Full = 3)

// The size for which the interface was drawn, turned as the screen is.
class SizeHelperSettings : public ScriptableSingleton<SizeHelperSettings>
{
public:
    void Turn(bool isUpright);

    int32_t baseHeight = 1136, baseWidth = 640;

    REFLECT_IN_SOURCE(SizeHelperSettings)
};

// Fits what was placed for the design's size to the size that the interface has.
class SizeHelper
{
public:
    // How much higher and wider it is. Found when first asked for and kept for the whole game, whichever way the
    // screen is turned later.
    static float HeightFactor() { return Factors().y; }
    static float WidthFactor() { return Factors().x; }
    static float Factor() { return HeightFactor() / WidthFactor(); }
    static Vector2 Factors();
    static float MaxFactor();
    static float MinFactor();

    static float RoundFloat(float value, RoundFloatEnum roundPreference); // halves away from zero
    static Vector2 RoundVector2(Vector2 vector, RoundFloatEnum roundPreference);
    static Vector3 RoundVector3(Vector3 vector, RoundFloatEnum roundPreference);

    static Vector3 RecalculateByFactor(Vector3 baseValue, SizeFactor type);
    static Vector3 RecalculateByFit(Vector3 baseValue, Fit type, bool half);
    static float RecalculateValue(float value, SizeFactor factorType); // kinds for two sides leave it as it is

    // Changes the object, if there is one.
    static Vector3 RecalculatePosition(Vector3 position, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculatePosition(Transform* transform, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateScale(Transform* transform, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateSizeSprite(FlatBaseSprite* sprite, SizeFactor factorType, Fit fitType,
                                      RoundFloatEnum roundPreference);
    static void RecalculateSizeSpriteFromTexture(FlatSpriteFromTexture* sprite, SizeFactor factorType, Fit fitType,
                                                 RoundFloatEnum roundPreference);
    static void RecalculateSizeSlicedSprite(FlatSizedSprite* sprite, SizeFactor factorType,
                                            RoundFloatEnum roundPreference);
    static void RecalculateSizeText(FlatTextMesh* label, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateMask(FlatUIMask* mask, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateCollider(BoxCollider* collider, SizeFactor factorType, Fit fitType,
                                    RoundFloatEnum roundPreference);
    static void RecalculateSizeParticleSystem(ParticleSystem* particles, SizeFactor factorType,
                                              RoundFloatEnum roundPreference);
    static void RecalculateSizeColorQuad(ColorQuad* quad, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateSizeGradientQuad(GradientQuad* quad, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateGrid(Grid* grid, SizeFactor factorType, RoundFloatEnum roundPreference);
    static void RecalculateFOV(Camera* camera, SizeFactor factorType, RoundFloatEnum roundPreference);
};
