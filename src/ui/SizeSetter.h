#pragma once

#include "engine/Component.h"
#include "ui/SizeHelper.h"

// Adapts its object once to the size of the interface. The game uses neither this class nor the classes below.
class SizeSetter : public Component
{
public:
    void OnCreate() override { Init(); }
    void Init(); // adapts the object now, unless this has been done
    void ForceInit();

    // Template values
    bool destroyAfterInit = false;
    RoundFloatEnum roundFloatPreference = RoundFloatEnum::DontRoundFloat;
    SizeFactor positionFactorType = SizeFactor::MinFactor;

protected:
    virtual void UpdateSize() = 0;
    void UpdatePosition();

private:
    bool start = false; // true after the object has been adapted

    REFLECT(SizeSetter, destroyAfterInit, roundFloatPreference, positionFactorType)
};

class PositionSetter : public SizeSetter
{
    void UpdateSize() override { UpdatePosition(); }
    REFLECT(PositionSetter)
};

class ScaleSetter : public SizeSetter
{
public:
    SizeFactor scaleFactorType = SizeFactor::MinFactor;

private:
    void UpdateSize() override;
    REFLECT(ScaleSetter, scaleFactorType)
};

class SpriteSetter : public SizeSetter
{
public:
    SizeFactor spriteFactorType = SizeFactor::MinFactor;

private:
    void UpdateSize() override;
    REFLECT(SpriteSetter, spriteFactorType)
};

class MaskSetter : public SizeSetter
{
public:
    SizeFactor maskFactorType = SizeFactor::MinFactor;

private:
    void UpdateSize() override;
    REFLECT(MaskSetter, maskFactorType)
};

class ColliderSetter : public SizeSetter
{
public:
    SizeFactor colliderFactorType = SizeFactor::MinFactor;
    Fit colliderFitType = Fit::DontFit;

private:
    void UpdateSize() override;
    REFLECT(ColliderSetter, colliderFactorType, colliderFitType)
};
