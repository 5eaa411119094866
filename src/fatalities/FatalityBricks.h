#pragma once

#include "core/AssetLink.h"
#include "engine/Routine.h"
#include "fatalities/SceneProp.h"

class FatalityBase;
class FatalityBrick;
class FatalityManager;
struct Collision;

// A rain on the victim, each drop aimed at him unless they fall straight. The scene that lets it begin has the timing.
class FatalityBricks : public SceneProp
{
public:
    void ReadRow(TableRow& row) override;
    void OnEnable() override;

    // Below the victim's manager; what falls belongs to the scene.
    static FatalityBricks* Start(const FatalityBricks* prefab, FatalityBase* scene); // none without a template
    virtual void StartFatalityBrick(Transform* parent);

protected:
    Routine CreateBricks(Ref<Transform> parent);
    FatalityManager* CachedManager() const;

    std::vector<Ref<FatalityBrick>> bricks; // all that have fallen

private:
    void CreateBrick(Transform* parent);
    void OnBrickCollision(const Collision& collision);
    void FatalityRocket_OnExplode();

    // Template values
    Ref<FatalityBrick> brickPrefab;
    int32_t numberOfBricks = 0;
    Vector2 brickSpawnPoint; // units from the body
    float brickStartVerticalSpeed = -1000; // units/s
    float brickDelayBeforeStart = 0, delayBetweenBricks = 0.1f; // seconds
    float brickLeftBorder = 0, brickRightBorder = 0; // units to either side of the spawn point
    bool isBricksVerticalSpeedNeeded = false; // straight down
    std::string soundName; // of the first landing

    bool isExplosionAvailable = true; // of its rockets
    bool isCollided = false;

    REFLECT(FatalityBricks, brickPrefab, numberOfBricks, brickSpawnPoint, brickStartVerticalSpeed,
            brickDelayBeforeStart, delayBetweenBricks, brickLeftBorder, brickRightBorder, isBricksVerticalSpeedNeeded,
            soundName)
};

// Single notes come first, then the bundles.
class FatalityDollarsPiles : public FatalityBricks
{
public:
    void StartFatalityBrick(Transform* parent) override;

private:
    Routine StartMoneyFalling(Ref<Transform> parent);

    AssetLink moneyFlightEffectPrefab; // template values
    float delayBeforeMainPile = 0, delayBetweenMainPile = 0; // seconds

    REFLECT(FatalityDollarsPiles, moneyFlightEffectPrefab, delayBeforeMainPile, delayBetweenMainPile)
};

class FatalityTNTs : public FatalityBricks
{
public:
    void ExplodeAllTNTs();

private:
    AssetLink explodeEffectPrefab; // template value

    REFLECT(FatalityTNTs, explodeEffectPrefab)
};
