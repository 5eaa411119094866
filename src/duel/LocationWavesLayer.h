#pragma once

#include "duel/LocationLayer.h"

class Sprite;

// Water whose surface moves endlessly. No location uses it.
class LocationWavesLayer : public LocationLayer
{
public:
    void Init(float locationWidth, float locationHeight) override;
    void UpdateLayer(float deltaTime) override;

    // Template values. The origin of both sprites is at their left edge.
    Ref<Sprite> wavesFrontPart; // the surface, repeated
    Ref<Sprite> wavesTiled;     // the water below, stretched
    Vector3 wavesSpeed;         // units/s; only x counts

private:
    Vector3 startPosition;
    float wavesFrontSpriteXSize = 0;
    Vector3 wavesSizeOffset;

    REFLECT(LocationWavesLayer, wavesFrontPart, wavesTiled, wavesSpeed)
};
