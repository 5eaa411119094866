#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

class ColorQuad;
class InterfaceParts;
enum class EffectType : int32_t;

ENUM(GUIChestType, Unlocked = 0, OneLock = 1, ThreeLocks = 2)

// The chest that a match may bring. It drops in and waits for its keys; then its locks fly off, it leaps into the
// middle and opens, and all turns white, out of which comes the roulette with what is in it. Its owner moves it on.
class GUIChest : public Component
{
public:
    static GUIChest* AddTo(InterfaceParts& place, Vector2 foot, float scale, ColorQuad* dusk, ColorQuad* whiteOut);

    Event<> OnSpawnEnd;
    Event<> OnOpenLock; // a lock has opened, but keys are missing

    void OnDisable() override { isChestOpening = false; }

    void InitChest(); // out of sight, locked
    void SpawnChest();
    void UpdateChest(float deltaTime);
    void OpenLock();  // and on to the roulette, through the opening if there is one
    void OpenChest(); // if it has one lock, or is what the match has brought

    GUIChestType ChestType() const { return chestType; }
    void SetChestType(GUIChestType value) { chestType = value; }
    bool IsChestOpening() const { return isChestOpening; }
    size_t LocksShown() const;

private:
    enum class Phase
    {
        Away,
        Falling,
        Waiting,
        Opening
    };
    void Begin(Phase next);
    void PoseFalling();
    void PoseOpening();
    void ThrowLocksOff();
    void ShowLid(bool isOpen);
    SceneObject* ShowEffect(EffectType effect, Vector2 place);
    bool IsLocked(size_t lock) const;
    static void GoToRoulette();

    // Template values
    Ref<SceneObject> chest, closedLid, openLid;
    std::vector<Ref<SceneObject>> locks, openLocks; // from the left
    Ref<ColorQuad> dusk, whiteOut; // over all but the chest, and over all

    Ref<SceneObject> sparkles; // while it waits
    GUIChestType chestType = GUIChestType::OneLock;
    bool isChestOpening = false;
    Phase phase = Phase::Away;
    float time = 0; // seconds since it began

    REFLECT(GUIChest, chest, closedLid, openLid, locks, openLocks, dusk, whiteOut)
};
