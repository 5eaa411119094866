#pragma once

#include "fatalities/FatalityBreak.h"

// The victim falls, and a turtle shell drops onto his body.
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
    Ref<FatalityMask> masks, decal; // the wounds left by torn-off parts, and by the blow
    Ref<SceneProp> shellPrefab;

    REFLECT(FatalityTurtleShell, masks, decal, shellPrefab)
};
