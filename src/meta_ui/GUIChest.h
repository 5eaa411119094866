#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

class ColorQuad;
class InterfaceParts;
enum class EffectType : int32_t;

ENUM(GUIChestType, Unlocked = 0, OneLock = 1, ThreeLocks = 2)

// The chest on the result screen. It drops in and waits. When it is opened, it leaps into the middle of the view, the
// view turns white, and the roulette screen shows the prize. UpdateChest() must be called in each frame.
class GUIChest : public Component
{
public:
    static GUIChest* AddTo(InterfaceParts& place, Vector2 foot, float scale, ColorQuad* dusk, ColorQuad* whiteOut);

    Event<> OnSpawnEnd;
    Event<> OnOpenLock; // sent by OpenLock() if more keys are needed

    void OnDisable() override { isChestOpening = false; }

    void InitChest(); // hides and resets the chest
    void SpawnChest();
    void UpdateChest(float deltaTime);
    void OpenLock();  // opens the chest unless more keys are needed; the roulette screen follows in any case
    void OpenChest(); // opens it only if it has one lock, or if the player has earned it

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
    Ref<ColorQuad> dusk, whiteOut; // `dusk` covers everything but the chest, `whiteOut` the chest too

    Ref<SceneObject> sparkles; // while the chest waits
    GUIChestType chestType = GUIChestType::OneLock;
    bool isChestOpening = false;
    Phase phase = Phase::Away;
    float time = 0; // seconds since the phase began

    REFLECT(GUIChest, chest, closedLid, openLid, locks, openLocks, dusk, whiteOut)
};
