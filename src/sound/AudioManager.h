#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"
#include "sound/AudioKeys.h"

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

class SoundObject;
enum class UISoundType : int32_t;

// Sounds by key, and the player's two switches. Requests wait for the end of the frame, wherever in it they were made.
class AudioManager : public SingletonComponent<AudioManager>
{
public:
    using WhenStarted = Action<SoundObject*>; // gets the sound that has started, or none

    static constexpr std::string_view MUSIC_CATEGORY = "Music", UI_CATEGORY = "UI", INGAME_CATEGORY = "InGame";

    static void PlayAudioWithKey(SoundKey key, WhenStarted whenStarted = nullptr);
    static void PlaySingleAudioWithKey(SoundKey key); // unless one of that key plays already
    static void PlayLoopAudioWithKey(SoundKey key) { PlaySingleAudioWithKey(key); } // the catalogue says what loops
    static void StopAudioWithKey(SoundKey key, float fade = 0);

    // What the player has chosen; kept
    bool IsMusicEnabled() const { return isMusicEnabled; }
    bool IsSoundsEnabled() const { return isSoundsEnabled; }
    void SetIsMusicEnabled(bool value);
    void SetIsSoundsEnabled(bool value);
    void EnableMusic() { SetIsMusicEnabled(true); }
    void DisableMusic() { SetIsMusicEnabled(false); }
    void EnableSounds() { SetIsSoundsEnabled(true); }
    void DisableSounds() { SetIsSoundsEnabled(false); }
    static inline Event<bool> OnMusicChanged, OnSoundChanged; // also when the game starts

    // For a while: everything, as during an advertisement, or one category
    void SetIsMuteSounds(bool value);
    void SetIsMuteInGameSounds(bool value);
    void SetIsMuteUISounds(bool value);
    void MuteSounds() { SetIsMuteSounds(true); }
    void UnMuteSounds() { SetIsMuteSounds(false); }
    void MuteInGameSonds() { SetIsMuteInGameSounds(true); }
    void UnMuteInGameSonds() { SetIsMuteInGameSounds(false); }
    void MuteUISonds() { SetIsMuteUISounds(true); }
    void UnMuteUISonds() { SetIsMuteUISounds(false); }
    bool IsMuteSounds() const { return isMuteSounds; }
    bool IsMuteInGameSounds() const { return isMuteInGameSounds; }
    bool IsMuteUISounds() const { return isMuteUISounds; }

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnAfterFrame() override;
    void OnDisable() override;

private:
    struct CategoryVolume
    {
        std::string name;
        float volume; // as the catalogue has it
    };
    void SetCategoriesOn(bool isOn, std::initializer_list<std::string_view> exceptions);
    void SetMusicOn(bool isOn) { SetCategoriesOn(isOn, {UI_CATEGORY, INGAME_CATEGORY}); }
    void FlatUIItem_OnStaticClick(UISoundType soundType);
    void Window_OnLowMemory();

    bool isMusicEnabled = false, isSoundsEnabled = false;
    bool isMuteSounds = false, isMuteInGameSounds = false, isMuteUISounds = false;
    std::vector<CategoryVolume> soundCategoriesVolumes;
    std::vector<std::function<void()>> actionQueue;

    REFLECT_IN_SOURCE(AudioManager)
};
