#pragma once

#include "duel/Level.h"

// The common part of LevelBirdsHunt and LevelAppleShoot, which are for one player. Nothing can hurt the shooter.
class LevelHunt : public Level
{
public:
    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    WeaponType CreateWeapon(WeaponType type) override;
    void RecordIfFinished() override;
    bool IsPlayerNew() const override { return false; }
    bool HasPlayerLost(const Character*) const override { return false; } // a hunt can't be lost: it ends with a score
    const std::vector<WeaponType>& AvailableWeapons() const { return ownedWeapons; }

protected:
    static SceneObject* MakeHuntTemplate(LevelHunt* level, std::string_view name, ::GameType type);

    void FinishHunt(); // after this, the player can't throw
    void OfferBullseye() override;
    void PlayEndSounds(const Character* loser) override;
    void Tutorial_OnTutorialWillAppear() override;

private:
    void ShowFeelings();

    std::vector<WeaponType> availableWeapons; // template value

    std::vector<WeaponType> ownedWeapons; // those of availableWeapons that the player owns
    // Fighters whose weapons appeared in the latest tutorials.
    std::vector<CharacterNameType> charactersWithLoadedSpriteCollections;

    REFLECT(LevelHunt, availableWeapons)
};
