#pragma once

#include "sound/SoundSubItem.h"

#include <vector>

class SoundsCategory;
class SoundSettings;

ENUM(SoundLoopMode, DoNotLoop = 0, LoopSubitem = 1, LoopSequence = 2)
ENUM(SoundPickSubItemMode, Disabled = 0, Random = 1, RandomNotSameTwice = 2, Sequence = 3)

// A sound of the catalogue, played by its key. Each time, one of its recordings (sub-items) is chosen.
class SoundItem
{
public:
    static constexpr float MIN_TIME_BETWEEN_PLAY_CALLS = 0.05f; // seconds

    std::string Name; // the key
    SoundLoopMode Loop = SoundLoopMode::DoNotLoop; // only LoopSubitem loops
    float Volume = 1;
    SoundPickSubItemMode SubItemPickMode = SoundPickSubItemMode::RandomNotSameTwice;
    int32_t MaxInstanceCount = 0;  // playing at the same time; 0: no limit
    bool SkipWhenExeeded = false;  // at the limit, true: refuse the new sound; false: stop the oldest
    float Delay = 0;               // seconds, added to the sub-item's delay
    float OverlapTime = 0;         // above 0: seconds after which the sound fades out and a new one starts
    float MinTimeBetweenPlays = MIN_TIME_BETWEEN_PLAY_CALLS;
    bool overrideAudioSourceSettings = false; // true: use the two distances below
    float audioSource_MinDistance = 1, audioSource_MaxDistance = 500;
    Ref<SoundSettings> SoundSettingsOverride;
    std::vector<SoundSubItem> subItems;

    double lastPlayedTime = -1; // SoundsManager::SystemTime() of the last play

    void Initialize(SoundsCategory* newCategory);
    SoundsCategory* Category() const { return category; }

    // Chooses the sub-item to play now. Null if there is none, or if there are several and the mode is Disabled.
    SoundSubItem* ChooseSubItem(SoundPickSubItemMode pickMode);

private:
    void ComputeNormalizedProbability();
    int32_t ChooseRandomSubitem(bool allowSameElementTwiceInRow) const;

    SoundsCategory* category = nullptr;
    int32_t lastChosen = -1;

    REFLECT_IN_SOURCE(SoundItem)
};
