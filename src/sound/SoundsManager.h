#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "sound/SoundsCategory.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class SoundListener;
class SoundObject;
class SoundSettings;
class StreamingAudioBuffer;

// Turns a key of the catalogue into a sound that plays somewhere, within the limits that the catalogue sets. Most of
// the game asks the AudioManager instead.
class SoundsManager : public SingletonComponent<SoundsManager>
{
public:
    void OnCreate() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;
    void OnDestroy() override;

    // Each gives the sound that has been made, or none if it was refused.
    SoundObject* Play(const std::string& audioID); // right before the listener
    SoundObject* Play(const std::string& audioID, Transform* parentObj);
    SoundObject* Play(const std::string& audioID, Vector3 worldPosition, Transform* parentObj = nullptr);
    SoundObject* PlayAudioItem(SoundItem& sndItem, Vector3 worldPosition, Transform* parentObj);
    // A chosen take. A sound that is given plays it where it stands, in place of a new one; onLoad hears of no refusal.
    SoundObject* PlayAudioSubItem(SoundSubItem& subItem, Vector3 worldPosition, Transform* parentObj,
                                  SoundObject* existingAudioObj = nullptr, Action<SoundObject*> onLoad = nullptr);

    // Those that play: a paused one isn't stopped by its key. True if there was one.
    bool Stop(const std::string& audioID, float fadeOut);
    bool Stop(const std::string& audioID, const Transform* parentTransform, float fadeOut);
    bool IsPlaying(std::string_view audioID) const;
    // Of any key if it is empty.
    std::vector<SoundObject*> GetPlayingAudioObjects(std::string_view soundID, bool includePausedAudio) const;
    std::vector<std::string> GetUsedAudioClipNames() const; // of streaming clips

    // All, also paused ones
    void StopAllSounds(float fadeOut);
    void PauseAllSounds(bool isPaused, const std::string& pauseSource);
    void PauseCategory(std::string_view categoryName, const std::string& pauseSource);
    bool DisableAudio() const { return audioDisabled; }
    void SetDisableAudio(bool value);

    // One piece of music at a time
    SoundObject* PlayMusic(const std::string& audioID);
    bool StopMusic(float fadeOut);
    bool PauseMusic(float fadeOut);
    bool UnpauseMusic(float fadeIn);
    bool IsMusicPaused() const;
    SoundObject* GetCurrentMusic() const { return currentMusic; }

    // The catalogue
    const std::vector<SoundsCategory>& Categories() const { return AudioCategories; }
    SoundItem* GetAudioItem(const std::string& audioID);
    SoundsCategory* GetCategory(std::string_view categoryName);
    void SetCategoryVolume(const std::string& categoryName, float volume);
    float GetCategoryVolume(const std::string& categoryName);
    float Volume() const { return mainVolume; }
    void SetVolume(float value) { mainVolume = value; } // heard from the next frame on
    float MasterVolumeOf(const SoundItem& item) const; // the engine's, the category's and the item's

    double SystemTime() const { return systemTime; } // seconds since the first frame; -1 before it
    SoundListener* GetCurrentAudioListener(); // on the main camera unless there is another
    ::StreamingAudioBuffer* StreamingAudioBuffer();

private:
    void ReadCatalogue();
    void ValidateSounds();
    bool EndEarliest(const SoundItem& item, const std::vector<SoundObject*>& playing) const;
    SceneObject* GetTemplateForSoundType(SoundClipType clipType) const;

    std::vector<SoundsCategory> AudioCategories;
    std::unordered_map<std::string, SoundItem*> items; // by key
    Ref<::SoundSettings> SoundSettings; // of sounds without their own
    Ref<SceneObject> SimpleSoundTemplate, StreamingSoundTemplate;
    bool PlayWithZeroVolume = false; // otherwise what can't be heard isn't started

    Ref<SoundListener> currentAudioListener;
    Ref<::StreamingAudioBuffer> streamingAudioBuffer;
    Ref<SoundObject> currentMusic;
    bool audioDisabled = false;
    float mainVolume = 1;
    double systemTime = -1;
    Vector3 listenerLastPosition;

    REFLECT_IN_SOURCE(SoundsManager)
};
