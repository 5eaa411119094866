#include "sound/SoundObject.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "sound/SoundsCategory.h"
#include "sound/SoundsManager.h"

static std::vector<Ref<SoundObject>> liveObjects;

std::vector<SoundObject*> SoundObject::All()
{
    std::erase_if(liveObjects, [](const Ref<SoundObject>& sound) { return !sound; });
    return {liveObjects.begin(), liveObjects.end()};
}

void SoundObject::OnCreate() { liveObjects.push_back(this); }

// ---- Starting, pausing and stopping ----

void SoundObject::Play(float delay, float fadeIn)
{
    StopAllRoutines();
    if (!Owner()->IsActive())
        return;
    SetIsPaused(true); // so that it doesn't count as finished before it has started
    isAwaited = true;
    PlayLater(delay, fadeIn);
}

Routine SoundObject::PlayLater(float delay, float fadeIn)
{
    co_await UnscaledSeconds{delay};
    while (!pauseSources.empty())
        co_await NextFrame{};
    isAwaited = false;
    playingTime = 0;
    isPlaying = true;
    isPaused = false;
    startPlayingTime = SoundsManager::Instance()->SystemTime();
    fader.Reset();
    fader.FadeIn(fadeIn);
    OnPlay();
    ElapseFader(fadeIn, nullptr);
}

Routine SoundObject::ElapseFader(float time, Action<> whenFaded)
{
    for (float elapsed = 0; elapsed < time; elapsed += Clock::UnscaledDeltaTime()) // also while the game is paused
    {
        SetFaderElapsed(elapsed);
        co_await NextFrame{};
    }
    SetFaderElapsed(time);
    co_await NextFrame{}; // gives the output time to apply the last volume
    co_await NextFrame{};
    whenFaded();
}

void SoundObject::SetFaderElapsed(float time)
{
    fader.SetElapsed(time);
    isDirty = true;
    ApplyParameters();
}

void SoundObject::Stop(float fadeOut)
{
    if (isStopped)
        return;
    isStopped = true;
    StopAllRoutines();
    fader.FadeOut(fadeOut);
    if (fadeOut > 0 && Owner()->IsActive() && !isPaused)
        ElapseFader(fadeOut, [self = Ref(this)] {
            if (self)
                self->StopSound();
        });
    else
        StopSound();
}

void SoundObject::StopSound()
{
    playingTime = 0;
    isPaused = false;
    isPlaying = false;
    pauseSources.clear();
    scheduledNextItem = false;
}

void SoundObject::Pause(bool pause, const std::string& pauseSource, float fadeTime)
{
    if (isStopped)
        return;
    if (pause)
        pauseSources.insert(pauseSource);
    else if (!pauseSources.erase(pauseSource) || !pauseSources.empty())
        return;
    if (isAwaited)
        return; // PlayLater starts it when no pause source is left

    StopAllRoutines();
    if (pause)
        fader.FadeOut(fadeTime);
    else
        fader.FadeIn(fadeTime);
    ElapseFader(fadeTime, [self = Ref(this), pause] {
        if (self)
            self->SetIsPaused(pause);
    });
}

void SoundObject::SetIsPaused(bool value)
{
    if (isPaused == value)
        return;
    isPaused = value;
    if (!isPaused)
        isPlaying = true; // otherwise it would count as finished until the next OnFrame
    ApplyPause();
}

void SoundObject::OnFrame()
{
    if (!isPlaying || isPaused)
        return;
    SetMasterVolume(SoundsManager::Instance()->MasterVolumeOf(*subItem->Item()));
    playingTime += Clock::UnscaledDeltaTime();
    totalPlayingTime += Clock::UnscaledDeltaTime();
    if (playingDuration > 0 && totalPlayingTime > playingDuration)
        DestroyAudioObject();
}

void SoundObject::OnAfterFrame()
{
    const float overlapTime = subItem->Item()->OverlapTime;
    if (overlapTime > 0 && !isStopped && playingTime > overlapTime && !scheduledNextItem)
        StartAgain();
    if (IsFinish())
        DestroyAudioObject();
    isDirty = false;
}

void SoundObject::StartAgain()
{
    scheduledNextItem = true;
    SoundsManager* sounds = SoundsManager::Instance();
    if (isMusic)
        sounds->PlayMusic(SoundID());
    else
        sounds->Play(SoundID(), GetTransform()->Parent());
    Stop(subItem->FadeOut);
}

bool SoundObject::IsFinish() { return !isPlaying && !isPaused; }

void SoundObject::DestroyAudioObject()
{
    StopAllRoutines();
    Owner()->Destroy();
}

void SoundObject::OnDisable()
{
    Stop(0);
    DestroyAudioObject();
}

// ---- How it sounds ----

void SoundObject::SetSubItem(SoundSubItem* value)
{
    subItem = value;
    ApplySubItem();
}

const std::string& SoundObject::SoundID() const { return subItem->Item()->Name; }

bool SoundObject::DoesBelongToCategory(std::string_view categoryName) const
{
    for (SoundsCategory* category = subItem->Item()->Category(); category; category = category->ParentCategory())
        if (category->Name == categoryName)
            return true;
    return false;
}

void SoundObject::ApplySettings(const SoundObject& source)
{
    masterVolume = source.masterVolume;
    Change(mute, source.mute);
    Change(volume, source.volume);
    Change(pitch, source.pitch);
    Change(pan, source.pan);
    Change(spatialBlend, source.spatialBlend);
    Change(spread, source.spread);
    Change(minDistance, source.minDistance);
    Change(maxDistance, source.maxDistance);
    Change(overrideZAxis, source.overrideZAxis);
    Change(zAxisPosition, source.zAxisPosition);
}
