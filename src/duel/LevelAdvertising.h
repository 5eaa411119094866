#pragma once

#include "engine/Component.h"

// The advertising in a match: a billboard behind the first fighter, if there is an ad for it. One store shows its own
// banner instead.
class LevelAdvertising : public Component
{
public:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void PlaceBillboard();

    REFLECT(LevelAdvertising)
};
