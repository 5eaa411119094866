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

// The number of decimals that are kept.
ENUM(RoundFloatEnum, DontRoundFloat = -1, RoundToInteger = 0, RoundTo1DiginAfterPoint = 1, RoundTo2DiginAfterPoint = 2,
     RoundTo3DiginAfterPoint = 3, RoundTo4DiginAfterPoint = 4)

ENUM(Fit, DontFit = 0, Height = 1, Width = 2, Full = 3)

// The size for which the interface was designed, in the screen's orientation.
class SizeHelperSettings : public ScriptableSingleton<SizeHelperSettings>
{
public:
    void Turn(bool isUpright);

    int32_t baseHeight = 1136, baseWidth = 640;

    REFLECT_IN_SOURCE(SizeHelperSettings)
};

// Converts places and sizes from the designed size of the interface to its actual size.
class SizeHelper
{
public:
    // The actual height and width of the interface, divided by the designed ones. Computed on first use and kept for
    // the whole game, even if the screen is turned later.
    static float HeightFactor() { return Factors().y; }
    static float WidthFactor() { return Factors().x; }
    static float Factor() { return HeightFactor() / WidthFactor(); }
    static Vector2 Factors();
    static float MaxFactor();
    static float MinFactor();

    static float RoundFloat(float value, RoundFloatEnum roundPreference); // halves are rounded away from zero
    static Vector2 RoundVector2(Vector2 vector, RoundFloatEnum roundPreference);
    static Vector3 RoundVector3(Vector3 vector, RoundFloatEnum roundPreference);

    static Vector3 RecalculateByFactor(Vector3 baseValue, SizeFactor type);
    static Vector3 RecalculateByFit(Vector3 baseValue, Fit type, bool half);
    // Factors that treat width and height differently don't change the value.
    static float RecalculateValue(float value, SizeFactor factorType);

    // Functions that take a pointer change that object, and do nothing if it is null.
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
