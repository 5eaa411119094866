#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "engine/SoundClip.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

// Clips that are loaded when they are first played, and kept as long as they don't take too much memory.
class StreamingAudioBuffer : public Component
{
public:
    using WhenLoaded = Action<std::shared_ptr<SoundClip>>; // gets null if the file can't be read

    void LoadClip(const std::string& clipName, const std::string& clipPath, WhenLoaded onFinish);
    void IncreaseBufferSize(float newAudioClipSize); // megabytes; above the limit, clips are unloaded
    void UnloadAssets() { SetIsBufferUnloadingAssets(true); } // unloads some clips that aren't playing
    bool IsBufferUnloadingAssets() const { return isBufferUnloadingAssets; }
    void SetIsBufferUnloadingAssets(bool value); // true: unloads clips now
    void UnloadClip(const std::string& clipName, float time); // time: seconds until its memory is freed

private:
    struct BufferItem
    {
        std::shared_ptr<SoundClip> Clip;
        float MemorySize; // megabytes
        double LastLoadTime; // time of the last request after loading; infinity: none
    };
    Routine Load(std::string clipName, std::string clipPath);
    void AnswerWaiters(const std::string& clipName, const std::shared_ptr<SoundClip>& clip);
    void UnloadAssetsFromBuffer();

    std::map<std::string, BufferItem> cachedClips;
    std::map<std::string, std::vector<WhenLoaded>> loadingClips; // callbacks that wait for a clip, by its name
    float currentBufferSize = 0; // megabytes
    bool isBufferUnloadingAssets = false;

    REFLECT(StreamingAudioBuffer)
};
