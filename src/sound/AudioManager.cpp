#include "sound/AudioManager.h"

void AudioManager::PlayAudioWithKey(std::string_view key, WhenStarted whenStarted)
{
    AudioManager* manager = Instance();
    if (manager && !key.empty() && whenStarted)
        manager->waiting.push_back(std::move(whenStarted));
}

void AudioManager::PlayLoopAudioWithKey(std::string_view) {}
void AudioManager::StopAudioWithKey(std::string_view, float) {}

void AudioManager::OnAfterFrame()
{
    for (WhenStarted& whenStarted : std::exchange(waiting, {}))
        whenStarted(nullptr); // there are no sounds yet
}
