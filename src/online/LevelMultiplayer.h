#pragma once

#include "duel/Level.h"
#include "duel/LevelObject.h"
#include "weapons/EmissionSettings.h"

// A duel between two devices. What the fight reports goes nowhere yet: no such match can be started.
class LevelMultiplayer : public Level
{
public:
    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    Character* LocalPlayerCharacter() const override;
    bool IsSeenOnTwoDevices() const override { return true; }
    void CharacterHasThrown(Character*) override {} // an emote drawn by chance would differ on the two devices

    void ObjectsWasEmitted(const std::vector<EmissionSettings>&, const std::vector<int32_t>& /*trashCanNumbers*/) {}
    void IncreaseTurnCountTemporally(float /*seconds*/) {}
    std::vector<Ref<LevelObject>> LastEmittedObjectsPrefabs; // whose pieces the main device is to report

protected:
    void RecordEnd(const Character* loser) override;

private:
    REFLECT(LevelMultiplayer)
};
