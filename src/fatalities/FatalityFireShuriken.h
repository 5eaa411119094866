#pragma once

#include "fatalities/FatalityHole.h"

// In on the left, out on the right: only the wardrobe.
class FatalityFireShuriken : public FatalityHole
{
protected:
    Routine CrashCharacter() override;

private:
    Routine RainingBlood(Vector3 portal);
    void ThrowOut(const AssetLink& piece, Vector3 portal);

    // Template values
    std::vector<AssetLink> partsOfBody;
    AssetLink bloodEffectPrefab;
    Vector3 portalOffset; // from the first hole
    float timeBetweenBodiesPartsAppear = 0.1f; // seconds
    Vector3 bloodDirectionAngleUp{70, 0, 90}, bloodDirectionAngleDown{0, 0, -90}; // degrees

    REFLECT(FatalityFireShuriken, partsOfBody, bloodEffectPrefab, portalOffset, timeBetweenBodiesPartsAppear,
            bloodDirectionAngleUp, bloodDirectionAngleDown)
};
