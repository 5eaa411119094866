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
    using WhenLoaded = Action<std::shared_ptr<SoundClip>>; // none if the file can't be read

    void LoadClip(const std::string& clipName, const std::string& clipPath, WhenLoaded onFinish);
    void IncreaseBufferSize(float newAudioClipSize); // megabytes; may unload others
    void UnloadAssets() { SetIsBufferUnloadingAssets(true); } // some that don't play now
    bool IsBufferUnloadingAssets() const { return isBufferUnloadingAssets; }
    void SetIsBufferUnloadingAssets(bool value); // true begins with it
    void UnloadClip(const std::string& clipName, float time); // after so many seconds

private:
    struct BufferItem
    {
        std::shared_ptr<SoundClip> Clip;
        float MemorySize; // megabytes
        double LastLoadTime; // when it was last asked for; never since it was loaded: infinity
    };
    Routine Load(std::string clipName, std::string clipPath);
    void AnswerWaiters(const std::string& clipName, const std::shared_ptr<SoundClip>& clip);
    void UnloadAssetsFromBuffer();

    std::map<std::string, BufferItem> cachedClips;
    std::map<std::string, std::vector<WhenLoaded>> loadingClips; // who waits for them
    float currentBufferSize = 0; // megabytes
    bool isBufferUnloadingAssets = false;

    REFLECT(StreamingAudioBuffer)
};
