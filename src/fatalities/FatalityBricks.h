#pragma once

#include "core/AssetLink.h"
#include "engine/Routine.h"
#include "fatalities/SceneProp.h"

class FatalityBase;
class FatalityBrick;
class FatalityManager;
struct Collision;

// Drops things on the victim, each aimed at him unless isBricksVerticalSpeedNeeded is set.
class FatalityBricks : public SceneProp
{
public:
    void ReadRow(TableRow& row) override;
    void OnEnable() override;

    // Creates a copy of `prefab` and starts it. The things that fall are children of the scene's object.
    static FatalityBricks* Start(const FatalityBricks* prefab, FatalityBase* scene); // none if `prefab` is none
    virtual void StartFatalityBrick(Transform* parent);

protected:
    Routine CreateBricks(Ref<Transform> parent);
    FatalityManager* CachedManager() const;

    std::vector<Ref<FatalityBrick>> bricks; // all that have been created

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
    bool isBricksVerticalSpeedNeeded = false; // they fall straight down
    std::string soundName; // played when the first one hits something

    bool isExplosionAvailable = true; // false once a rocket has blown the victim apart
    bool isCollided = false;

    REFLECT(FatalityBricks, brickPrefab, numberOfBricks, brickSpawnPoint, brickStartVerticalSpeed,
            brickDelayBeforeStart, delayBetweenBricks, brickLeftBorder, brickRightBorder, isBricksVerticalSpeedNeeded,
            soundName)
};

// Drops bundles of banknotes, after an effect if the table names one.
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
