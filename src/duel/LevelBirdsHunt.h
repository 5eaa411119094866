#pragma once

#include "duel/LevelHunt.h"
#include "duel/LevelObject.h"
#include "session/PauseHold.h"

class FlyingObject;
class GUIPopup;
class LevelTimer;
class TouchInfo;

struct WaveParametrs
{
    int32_t birdsCountMin = 1, birdsCountMax = 2;      // the maximum is excluded, unless both are equal
    float birdsDelayMin = 0.1f, birdsDelayMax = 0.2f;  // seconds after each bird
    float timeSpawnPowerUpMin = 1, timeSpawnPowerUpMax = 2; // seconds between two power-ups

    REFLECT(WaveParametrs, birdsCountMin, birdsCountMax, birdsDelayMin, birdsDelayMax, timeSpawnPowerUpMin,
            timeSpawnPowerUpMax)
};

// A hunt for birds against the clock: each bird hit adds time, and throws needn't wait for earlier ones to land.
class LevelBirdsHunt : public LevelHunt
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    void UpdateLevel(float deltaTime) override;
    void WeaponShoot(WeaponGeneral* weapon, Character* shooter) override;
    void Explode(const ExplosionInfo& info) override;
    void ApplyPeriodicalDamage(const PeriodicalDamageInfo& info) override;
    void EnableDragging() override;
    WeaponType CreateWeapon(WeaponType type) override;
    WeaponType CurrentWeaponType() override;
    bool IsShotMissed(ICollidable* struck) override;
    Vector3 LeftVivezePosition() override;
    void IncreaseScore(int32_t value) override;

    void RemoveFlyObject(FlyingObject* target);
    void TimeIsOver();
    void SkipCameraZooming(); // at the start of the match
    int32_t WavesCount() const { return wavesCount; } // so far
    LevelTimer* CachedTimer() const;
    float HitPitch() const; // higher for quick hits in a row
    const std::vector<Ref<FlyingObject>>& FlyObjects() const { return flyObjects; }

    template <class T>
    T* CreateFlyingObject(LevelObjectType type, Transform* parent);

protected:
    void RecordEnd(const Character* loser) override;
    float ScaleOfTurn() override;

private:
    void ZoomToCharacter(bool isOnStart);
    void CameraZoomActionOnStartEnded();
    Routine CountDown();
    void StartGame();
    void LetFly(FlyingObject* object, Transform* parent);
    Routine SpawnBirds();
    Routine SpawnPowerUps();
    void Popup_OnPopupHide(GUIPopup* popup);
    void TouchManager_OnTouchEnded(TouchInfo*) { SkipCameraZooming(); }

    // Template values
    Ref<Transform> birdsParent, powerUpParent;
    float timeNextWaveMin = 1, timeNextWaveMax = 2; // seconds
    std::vector<WaveParametrs> waves{WaveParametrs()};
    int32_t birdsForTrickShot = 15;

    PauseHold pause; // while the player decides on an offer
    std::vector<Ref<FlyingObject>> flyObjects;
    int32_t currentWave = 0, wavesCount = 0;
    int32_t quickHits = 0; // hits in a row, each soon after the one before
    double lastHit = 0;    // time of the last hit, in seconds
    bool isCameraZooming = false, isTimeCounting = false;

    REFLECT(LevelBirdsHunt, birdsParent, powerUpParent, timeNextWaveMin, timeNextWaveMax, waves, birdsForTrickShot)
};
