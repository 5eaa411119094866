#pragma once

#include "duel/Level.h"

// What the two modes for one player share: a shooter whom nothing can hurt, with a weapon of those that he owns and
// that the mode admits.
class LevelHunt : public Level
{
public:
    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    WeaponType CreateWeapon(WeaponType type) override;
    void RecordIfFinished() override;
    bool IsPlayerNew() const override { return false; }
    bool HasPlayerLost(const Character*) const override { return false; } // every hunt ends, with a score
    const std::vector<WeaponType>& AvailableWeapons() const { return ownedWeapons; }

protected:
    static SceneObject* MakeHuntTemplate(LevelHunt* level, std::string_view name, ::GameType type);

    void FinishHunt(); // nothing more can be thrown
    void OfferBullseye() override;
    void PlayEndSounds(const Character* loser) override;
    void Tutorial_OnTutorialWillAppear() override;

private:
    void ShowFeelings();

    std::vector<WeaponType> availableWeapons; // template value

    std::vector<WeaponType> ownedWeapons; // those of them that the player has, in their order
    std::vector<CharacterNameType> charactersWithLoadedSpriteCollections; // whose weapons were explained last

    REFLECT(LevelHunt, availableWeapons)
};
