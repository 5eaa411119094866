#pragma once

#include "sound/SoundSubItem.h"

#include <vector>

class SoundsCategory;
class SoundSettings;

ENUM(SoundLoopMode, DoNotLoop = 0, LoopSubitem = 1, LoopSequence = 2)
ENUM(SoundPickSubItemMode, Disabled = 0, Random = 1, RandomNotSameTwice = 2, Sequence = 3)

// What callers ask for by its key, with the takes that it may be heard as.
class SoundItem
{
public:
    static constexpr float MIN_TIME_BETWEEN_PLAY_CALLS = 0.05f; // seconds

    std::string Name; // the key
    SoundLoopMode Loop = SoundLoopMode::DoNotLoop; // only LoopSubitem loops
    float Volume = 1;
    SoundPickSubItemMode SubItemPickMode = SoundPickSubItemMode::RandomNotSameTwice;
    int32_t MaxInstanceCount = 0;  // at once; 0: any number
    bool SkipWhenExeeded = false;  // refuse one too many, instead of ending the earliest
    float Delay = 0;               // seconds, added to the take's
    float OverlapTime = 0;         // above 0: seconds after which it starts again and fades itself out
    float MinTimeBetweenPlays = MIN_TIME_BETWEEN_PLAY_CALLS;
    bool overrideAudioSourceSettings = false; // use these distances:
    float audioSource_MinDistance = 1, audioSource_MaxDistance = 500;
    Ref<SoundSettings> SoundSettingsOverride;
    std::vector<SoundSubItem> subItems;

    double lastPlayedTime = -1; // of the sound clock

    void Initialize(SoundsCategory* newCategory);
    SoundsCategory* Category() const { return category; }

    // The take to play now; none if there is none.
    SoundSubItem* ChooseSubItem(SoundPickSubItemMode pickMode);

private:
    void ComputeNormalizedProbability();
    int32_t ChooseRandomSubitem(bool allowSameElementTwiceInRow) const;

    SoundsCategory* category = nullptr;
    int32_t lastChosen = -1;

    REFLECT_IN_SOURCE(SoundItem)
};
