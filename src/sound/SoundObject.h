#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "sound/SoundFader.h"
#include "sound/SoundSubItem.h"

#include <set>
#include <string>

// A sound that plays: it waits for its delay, fades in, may be paused by several parties, and goes for good when it is
// over. How it is heard is up to the derived classes.
class SoundObject : public Component
{
public:
    static std::vector<SoundObject*> All(); // that live, the oldest first

    // Life
    virtual void Play(float delay, float fadeIn); // seconds
    void Stop(float fadeOut);                     // once
    void Pause(bool pause, const std::string& pauseSource, float fadeTime); // goes on once no source is left
    void Pause() { SetIsPaused(true); }
    void FadeIn(float fadeTime) { fader.FadeIn(fadeTime); }
    void FadeOut(float fadeTime) { fader.FadeOut(fadeTime); }
    void DestroyAudioObject();
    virtual bool IsFinish();

    void OnCreate() override;
    void OnFrame() override;
    void OnAfterFrame() override;
    void OnDisable() override;

    // The take that plays, and where it came from
    SoundSubItem* SubItem() const { return subItem; }
    void SetSubItem(SoundSubItem* value);
    const std::string& SoundID() const; // the key
    bool DoesBelongToCategory(std::string_view categoryName) const;
    void ApplySettings(const SoundObject& source); // takes over how it sounds, but not whether it loops

    // How it sounds
    float Volume() const { return volume; } // 0 to 1
    void SetVolume(float value) { Change(volume, value); }
    float MasterVolume() const { return masterVolume; } // of the engine, the item and the category together
    void SetMasterVolume(float value) { Change(masterVolume, value); }
    float TotalVolume() const { return volume * masterVolume * fader.Fade(); }
    float Pitch() const { return pitch; } // a factor
    void SetPitch(float value) { Change(pitch, value); }
    bool Loop() const { return loop; }
    void SetLoop(bool value) { Change(loop, value); }
    void SetMute(bool value) { Change(mute, value); }
    void SetPan(float value) { Change(pan, value); }
    void SetSpatialBlend(float value) { Change(spatialBlend, value); }
    void SetSpread(float value) { Change(spread, value); }
    void SetMinDistance(float value) { Change(minDistance, value); }
    void SetMaxDistance(float value) { Change(maxDistance, value); }
    void SetOverrideZAxis(bool value) { Change(overrideZAxis, value); }
    void SetZAxisPosition(float value) { Change(zAxisPosition, value); }

    // Its time, in unscaled seconds
    float PlayingTime() const { return playingTime; }
    float PlayingDuration() const { return playingDuration; }
    void SetPlayingDuration(float seconds) { playingDuration = seconds; } // over then; 0: at its end
    double StartPlayingTime() const { return startPlayingTime; }          // of the sound clock

    bool IsPlaying() const { return isPlaying; } // also before it has begun, in the frame that asked for it
    bool IsPaused() const { return isPaused; }   // or waiting for its start
    bool IsStopped() const { return isStopped; } // or fading out
    bool IsMusic() const { return isMusic; }
    void SetIsMusic(bool value) { isMusic = value; }

    Action<> Callback; // when it is over, for the kinds that say so

protected:
    virtual void ApplySubItem() {}
    virtual void ApplyPause() {}
    virtual void ApplyParameters() {} // after any change of how it sounds
    virtual void OnPlay() {}
    virtual void StopSound();

    template <class T>
    void Change(T& parameter, T value)
    {
        if (parameter == value)
            return;
        parameter = value;
        isDirty = true;
        ApplyParameters();
    }

    // Set by designers on the settings that new sounds take over
    bool mute = false, loop = false;
    float volume = 1, pitch = 1, pan = 0;
    float spatialBlend = 0, spread = 0;          // above 0 the place counts
    float minDistance = 1, maxDistance = 500;    // units
    bool overrideZAxis = false;                  // put it at this depth instead of its own:
    float zAxisPosition = 0;

    bool isPaused = false, isPlaying = true;
    bool isDirty = false; // some parameter has changed in this frame

private:
    Routine PlayLater(float delay, float fadeIn);
    Routine ElapseFader(float time, Action<> whenFaded);
    void SetFaderElapsed(float time);
    void SetIsPaused(bool value);
    void StartAgain();

    SoundSubItem* subItem = nullptr;
    float masterVolume = 1;
    SoundFader fader;
    double startPlayingTime = 0;
    float playingTime = 0, totalPlayingTime = 0, playingDuration = 0;
    bool isAwaited = false, isStopped = false, isMusic = false;
    bool scheduledNextItem = false; // it has started its item again, see OverlapTime
    std::set<std::string, std::less<>> pauseSources;

    REFLECT(SoundObject, mute, loop, volume, pitch, pan, spatialBlend, spread, minDistance, maxDistance, overrideZAxis,
            zAxisPosition)
};
