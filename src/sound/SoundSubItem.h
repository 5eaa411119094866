#pragma once

#include "core/AssetLink.h"
#include "engine/SoundClip.h"

#include <memory>

class SoundItem;

// Unknown: without a clip. A streaming clip is loaded only when it plays.
ENUM(SoundClipType, Unknown = 0, Clip = 1, StreamingClip = 2, Native = 3)

// One take of a sound.
class SoundSubItem
{
public:
    AssetLink clipref;               // its file; below "StreamingAssets/" a streaming one
    std::shared_ptr<SoundClip> clip; // of a file that isn't streamed
    float length = 0;                // seconds
    float Probability = 1;           // against the item's other takes
    float Volume = 1;
    float PitchShift = 0; // semitones
    float Pan2D = 0;      // -1 left, 1 right
    float Delay = 0;      // seconds
    float RandomPitch = 0, RandomVolume = 0; // up to so much more or less
    float RandomDelay = 0;                   // up to so much more
    float FadeIn = 0, FadeOut = 0;           // seconds

    void Initialize(SoundItem* newItem) { item = newItem; }
    SoundItem* Item() const { return item; }
    float SummedProbability() const { return summedProbability; }
    void SetSummedProbability(float value) { summedProbability = value; }

    std::string Name() const; // the file's, without folder and ending
    SoundClipType SubItemType() const;
    std::string StreamingAssetPath() const; // from the assets' folder; empty for other files
    float GetPitch() const;                 // for one play

private:
    SoundItem* item = nullptr;
    float summedProbability = -1; // share of this take and those before it

    REFLECT_IN_SOURCE(SoundSubItem)
};
