#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"

#include <string_view>

class SoundObject;

// Sounds by key. Requests wait for the end of the frame; the callback then gets the sound that has started, or none.
class AudioManager : public SingletonComponent<AudioManager>
{
public:
    using WhenStarted = Action<SoundObject*>;

    static void PlayAudioWithKey(std::string_view key, WhenStarted whenStarted = nullptr);
    static void PlayLoopAudioWithKey(std::string_view key); // unless one of that key plays already
    static void StopAudioWithKey(std::string_view key, float fade = 0);

    void OnAfterFrame() override;

private:
    std::vector<WhenStarted> waiting;

    REFLECT(AudioManager)
};
