#pragma once

#include "fatalities/FatalitySatelite.h"

class MusicColumn;
class TwerkingWoman;

// Dancers line up on both sides of the victim, a loudspeaker drops, and they dance while he stands still.
class FatalityMedallion : public FatalitySatelite
{
public:
    static constexpr std::string_view START_MUSIC_EVENT = "music";

    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StruckAgain(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;
    bool HasMusic() const override { return true; }

protected:
    void SetSateliteVelocity() override;
    void ObserverPhysics_EventTriggerEnter(Collider* other) override;

private:
    void TakeMedallionAway(const CollisionInfo& blow);
    void LineUpDancers();
    Routine StartMusic();
    void Column_Event(int32_t track, const EventData* event);
    Routine Show();
    void ThrowConfetti();

    // Template values
    AssetLink soundEffectPrefab, bloodEffectPrefab, medallionDisappearEffecctPrefab, moneyRainEffectPrefab;
    float delay = 0; // seconds from the loudspeaker's landing to its dance
    float delayBreakUpCharacter = 0; // seconds from the music to ExplodeCharacter()
    int32_t womansCount = 0;
    std::vector<Ref<TwerkingWoman>> womansPrefabs; // each appears at most once
    float womenOffsetX = 0, womenOffsetY = 0; // units: outer dancers' distance from the victim; height over the floor
    std::string songName, columnDropSoundName;

    Ref<SceneObject> soundEffect;
    Ref<MusicColumn> column;
    std::vector<Ref<TwerkingWoman>> womans;

    REFLECT(FatalityMedallion, soundEffectPrefab, bloodEffectPrefab, medallionDisappearEffecctPrefab,
            moneyRainEffectPrefab, delay, delayBreakUpCharacter, womansCount, womansPrefabs, womenOffsetX, womenOffsetY,
            songName, columnDropSoundName)
};
