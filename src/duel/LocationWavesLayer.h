#pragma once

#include "duel/LocationLayer.h"

class Sprite;

// Water whose front runs on for ever: after each length of its picture both strips jump back by one. Nothing uses it.
class LocationWavesLayer : public LocationLayer
{
public:
    void Init(float locationWidth, float locationHeight) override;
    void UpdateLayer(float deltaTime) override;

    // Template values
    Ref<Sprite> wavesFrontPart; // repeated; the origins of both are their left edges
    Ref<Sprite> wavesTiled;     // the water below, stretched
    Vector3 wavesSpeed;         // units/s; only x counts

private:
    Vector3 startPosition;
    float wavesFrontSpriteXSize = 0;
    Vector3 wavesSizeOffset;

    REFLECT(LocationWavesLayer, wavesFrontPart, wavesTiled, wavesSpeed)
};
