#pragma once

#include "fatalities/FatalityBreak.h"

// Into the shins: up like a lift, and down on his head. Then a shell comes down that fits him.
class FatalityTurtleShell : public FatalityBreak
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void BreakPartOnStart(const CollisionInfo&) override {}

private:
    bool IsLegStruck();
    Routine PutOnShell();

    // Template values
    Ref<FatalityMask> masks, decal; // of torn parts, and of the blow
    Ref<SceneProp> shellPrefab;

    REFLECT(FatalityTurtleShell, masks, decal, shellPrefab)
};
