#include "duel/LocationWavesLayer.h"

#include "engine/SceneObject.h"
#include "engine/Sprite.h"

void LocationWavesLayer::Init(float locationWidth, float locationHeight)
{
    LocationLayer::Init(locationWidth, locationHeight);

    wavesFrontSpriteXSize = wavesFrontPart->Region()->size.x;
    wavesSizeOffset = {wavesSpeed.x < 0 ? wavesFrontSpriteXSize : -wavesFrontSpriteXSize, 0};
    wavesFrontPart->isTiled = true;
    for (Sprite* strip : {wavesFrontPart.Get(), wavesTiled.Get()})
    {
        const Vector3 position = strip->GetTransform()->LocalPosition();
        strip->size = {locationWidth, strip->LocalBounds().Size().y};
        strip->GetTransform()->SetLocalPosition({-locationWidth / 2, position.y, position.z});
    }
    startPosition = wavesFrontPart->GetTransform()->LocalPosition();
}

void LocationWavesLayer::UpdateLayer(float deltaTime)
{
    LocationLayer::UpdateLayer(deltaTime);

    Vector3 step{wavesSpeed.x * deltaTime, 0};
    const float front = wavesFrontPart->GetTransform()->LocalPosition().x + step.x;
    const bool isPastOne = std::abs(front - startPosition.x) >= wavesFrontSpriteXSize;
    if (isPastOne)
        step += wavesSizeOffset;
    for (Sprite* strip : {wavesFrontPart.Get(), wavesTiled.Get()})
        strip->GetTransform()->SetLocalPosition(strip->GetTransform()->LocalPosition() + step);
    if (isPastOne)
        startPosition = wavesFrontPart->GetTransform()->LocalPosition();
}
