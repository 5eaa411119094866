#pragma once

#include "core/AssetLink.h"
#include "engine/SoundClip.h"

#include <memory>

class SoundItem;

// Unknown: without a clip. A streaming clip is loaded only when it plays.
ENUM(SoundClipType, Unknown = 0, Clip = 1, StreamingClip = 2, Native = 3)

// One recording of a SoundItem.
class SoundSubItem
{
public:
    AssetLink clipref;               // the sound file; streamed if it is below "StreamingAssets/"
    std::shared_ptr<SoundClip> clip; // null if the file is streamed
    float length = 0;                // seconds
    float Probability = 1;           // relative to the item's other recordings
    float Volume = 1;
    float PitchShift = 0; // semitones
    float Pan2D = 0;      // -1 left, 1 right
    float Delay = 0;      // seconds
    float RandomPitch = 0, RandomVolume = 0; // largest random change, up or down
    float RandomDelay = 0;                   // largest random addition to Delay
    float FadeIn = 0, FadeOut = 0;           // seconds

    void Initialize(SoundItem* newItem) { item = newItem; }
    SoundItem* Item() const { return item; }
    float SummedProbability() const { return summedProbability; }
    void SetSummedProbability(float value) { summedProbability = value; }

    std::string Name() const; // file name without folder and extension
    SoundClipType SubItemType() const;
    std::string StreamingAssetPath() const; // path below "StreamingAssets/"; empty for other files
    float GetPitch() const;                 // a factor; includes a new random change in each call

private:
    SoundItem* item = nullptr;
    float summedProbability = -1; // 0 to 1: probability of this and all previous recordings together

    REFLECT_IN_SOURCE(SoundSubItem)
};
