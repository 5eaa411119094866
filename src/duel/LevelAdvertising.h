#pragma once

#include "engine/Component.h"

// What a match shows of advertising, below its level: a billboard behind the first fighter, if there is an ad for it.
// One store has a banner of its own in its place.
class LevelAdvertising : public Component
{
public:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void PlaceBillboard();

    REFLECT(LevelAdvertising)
};
