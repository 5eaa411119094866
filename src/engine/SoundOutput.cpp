/*
 * Plays the started sound sources through OpenAL, either to the speakers or into memory. Update
 * opens the speakers when they are first needed; from then on UpdateVoices gives each waiting
 * source a voice once its clip is loaded, and copies the source's settings to it. Clips for the
 * speakers are read on a thread of their own, which gets them through queues under clipsMutex and
 * answers through each clip's state. A recording has to be started before the speakers are opened;
 * it reads clips in place, and Mix adds each frame's samples.
 */
#include "engine/SoundOutput.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Maths.h"
#include "engine/SceneObject.h"
#include "engine/SoundClip.h"
#include "engine/SoundSource.h"
#include "engine/Window.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <mutex>
#include <numbers>
#include <thread>
#include <utility>

// Update leads from Closed to Opening, and the reading thread from there to Speakers or Missing.
// StartRecording leads from Closed to Recording. Close returns to Closed.
enum class OutputState
{
    Closed,
    Opening, // the speakers are being opened
    Speakers,
    Recording,
    Missing // there are no speakers
};

// Atomic, since the reading thread changes it too. While it is Opening, that thread may be writing
// `device` and `context`, so other code must leave them alone.
static std::atomic<OutputState> state = OutputState::Closed;
static ALCdevice* device = nullptr;
static ALCcontext* context = nullptr;
static std::vector<SoundSource*> sources; // started and not yet stopped
// New and resumed voices, gathered by UpdateVoices and started together at its end.
static std::vector<ALuint> startingVoices;

// A stopped voice. It fades out before it is deleted, since a sudden end would click.
struct EndingVoice
{
    ALuint voice;
    double end; // unscaled time
};
static std::vector<EndingVoice> endingVoices;
constexpr double endingTime = 0.06; // seconds; longer than the fade-out

constexpr float headroom = 0.8f; // so that a blow, the music and the announcer together stay below full scale

constexpr float middleGain = 1.26f; // makes up for the mixer, which plays a centred mono sound softer than its file

static std::vector<int16_t> recording;
static double owedSamples = 0; // the fraction of a sample that the last frame left over

// The thread that opens the speakers and reads clips, and the data that it shares.
static std::thread reader;
// Guards both queues and isClosing. It also guards the step from Unread to Awaited while the
// thread runs, so that a clip isn't read twice.
static std::mutex clipsMutex;
static std::condition_variable hasClips;
static std::vector<std::shared_ptr<SoundClip>> awaitedClips, foreseenClips;
static bool isClosing = false;

bool SoundOutput::IsHeard()
{
    // Opening counts too, so that clips wanted meanwhile are queued and not passed over.
    return state == OutputState::Opening || state == OutputState::Speakers || state == OutputState::Recording;
}

// ---- Clips ----

bool SoundOutput::Load(const std::shared_ptr<SoundClip>& clip)
{
    using State = SoundClip::State;
    // True means only that there is nothing to wait for. Whether the clip can be played is for
    // CanRead to say.
    if (clip->state == State::Ready || clip->state == State::Unreadable || !IsHeard())
        return true;
    if (state == OutputState::Recording) // a recording must not depend on a thread's speed
    {
        clip->state = clip->Read() ? State::Ready : State::Unreadable;
        return true;
    }
    const std::lock_guard lock(clipsMutex); // the reading thread may be taking the clip from foreseenClips
    if (clip->state == State::Unread)
    {
        clip->state = State::Awaited;
        awaitedClips.push_back(clip);
        hasClips.notify_one();
    }
    return false;
}

bool SoundOutput::CanRead(const SoundClip& clip) { return clip.state != SoundClip::State::Unreadable; }

void SoundOutput::Foresee(std::shared_ptr<SoundClip> clip)
{
    const std::lock_guard lock(clipsMutex);
    // Foreseen clips have the lowest rank: the thread takes one only when no awaited clip is left.
    foreseenClips.push_back(std::move(clip));
}

void SoundOutput::ReadClips()
{
    using State = SoundClip::State;
    // Opened on this thread, so that the frame loop doesn't wait for the device.
    device = alcOpenDevice(nullptr);
    context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (!context || !alcMakeContextCurrent(context))
    {
        state = OutputState::Missing;
        return;
    }
    // Set only now, because Update uses the context as soon as it sees this state. The current
    // context holds for the whole process, so the main thread can use it too.
    state = OutputState::Speakers;

    std::unique_lock lock(clipsMutex);
    while (!isClosing)
    {
        // Takes all awaited clips at once but foreseen ones singly, so that a clip wanted now
        // waits for one foreseen clip at most.
        std::vector<std::shared_ptr<SoundClip>> clips = std::exchange(awaitedClips, {});
        if (clips.empty() && !foreseenClips.empty())
        {
            clips.push_back(std::move(foreseenClips.back()));
            foreseenClips.pop_back();
            // Load may have requested this clip since it was foreseen; then it is already read or
            // queued.
            if (clips.front()->state != State::Unread)
                continue;
            clips.front()->state = State::Awaited;
        }
        if (clips.empty())
        {
            // Releases the mutex while waiting. The loop checks everything again afterwards, so
            // waking without cause does no harm.
            hasClips.wait(lock);
            continue;
        }

        // Reading is slow, and Load would hold up the frame if it had to wait for the mutex that
        // long.
        lock.unlock();
        std::vector<State> results;
        for (const auto& clip : clips)
            results.push_back(clip->Read() ? State::Ready : State::Unreadable);
        lock.lock();
        // Comes after Read has set the buffer, since a Ready clip may be given to a voice at once.
        for (size_t i = 0; i < clips.size(); i++)
            clips[i]->state = results[i];
    }
}

// ---- Voices ----

void SoundOutput::Add(SoundSource* source) { sources.push_back(source); }

void SoundOutput::Remove(SoundSource* source)
{
    std::erase(sources, source);
    // A source that was still waiting for its clip or for a voice has nothing to fade out.
    if (!source->voice)
        return;
    alSourcef(source->voice, AL_GAIN, 0);
    // The source lets go of the voice at once, so it can be started again with a new one while the
    // old one fades.
    endingVoices.push_back({std::exchange(source->voice, 0), Clock::UnscaledTime() + endingTime});
}

// The engine's z points away from the viewer, the output's towards him.
static void SetPlace(ALuint voice, Vector3 place) { alSource3f(voice, AL_POSITION, place.x, place.y, -place.z); }

void SoundOutput::GiveVoice(SoundSource& source)
{
    alGenSources(1, &source.voice);
    if (!source.voice)
        return; // the output can't mix more sounds at once: the next frame tries again
    const SoundClip& clip = *source.clip;
    alSourcei(source.voice, AL_BUFFER, static_cast<ALint>(clip.buffer));
    alSourcei(source.voice, AL_DIRECT_CHANNELS_SOFT, clip.isStereo);
    // The limit is 1 by default, which would cut off middleGain.
    alSourcef(source.voice, AL_MAX_GAIN, middleGain);
    // Starts within the clip if the source is already under way: position 65 in a clip of 60
    // seconds gives 5. Without a known length, fmod would have no valid divisor.
    if (const auto length = static_cast<double>(source.clip->Length()); source.position > 0 && length > 0)
        alSourcef(source.voice, AL_SEC_OFFSET, static_cast<float>(std::fmod(source.position, length)));
    startingVoices.push_back(source.voice);
}

void SoundOutput::SetVoice(const SoundSource& source)
{
    const ALuint voice = source.voice;
    const float gain = source.clip->isStereo ? 1 : middleGain;
    alSourcef(voice, AL_GAIN, source.isMuted ? 0 : gain * std::clamp(source.volume, 0.0f, 1.0f));
    alSourcef(voice, AL_PITCH, std::max(source.pitch, 0.01f));
    alSourcei(voice, AL_LOOPING, source.isLooped);
    // Without spatial blend the voice moves with the listener, and its rolloff of 0 keeps distance
    // from changing its volume. A blend between 0 and 1 weakens the effect of distance.
    alSourcei(voice, AL_SOURCE_RELATIVE, source.spatialBlend <= 0);
    alSourcef(voice, AL_ROLLOFF_FACTOR, std::max(source.spatialBlend, 0.0f));
    if (source.spatialBlend <= 0)
    {
        // The place lies on a circle of radius 1 around the listener: pan 0.6 gives z 0.8. The
        // clamp keeps the root's argument from going below 0.
        const float pan = std::clamp(source.pan, -1.0f, 1.0f);
        SetPlace(voice, {pan, 0, std::sqrt(1 - pan * pan)});
        return;
    }
    SetPlace(voice, source.GetTransform()->Position());
    alSourcef(voice, AL_REFERENCE_DISTANCE, source.minDistance);
    alSourcef(voice, AL_MAX_DISTANCE, source.maxDistance);
    // `spread` is the full angle in degrees at which the sound appears from minDistance. For 60,
    // half is 30 degrees with a sine of 0.5, so the radius is half of minDistance.
    const float halfSpread = std::clamp(source.spread, 0.0f, 180.0f) / 2 * std::numbers::pi_v<float> / 180;
    alSourcef(voice, AL_SOURCE_RADIUS, source.minDistance * std::sin(halfSpread));
}

void SoundOutput::UpdateVoices()
{
    std::erase_if(endingVoices, [](const EndingVoice& ending) {
        const bool isOver = Clock::UnscaledTime() >= ending.end;
        if (isOver)
            alDeleteSources(1, &ending.voice);
        return isOver;
    });

    // Loops over a copy, since Remove erases from `sources` and would upset the loop if Stop led
    // to it.
    for (SoundSource* source : std::vector(sources))
    {
        // A paused source gets no voice yet. If Load returns false, the next frame asks again.
        if (!source->voice && !source->isPaused && Load(source->clip))
        {
            if (!CanRead(*source->clip))
            {
                Log::Error("Can't play " + source->clip->Path(), source->Owner());
                source->Stop();
                continue;
            }
            GiveVoice(*source);
        }
        else if (source->voice)
        {
            ALint now = AL_INITIAL;
            alGetSourcei(source->voice, AL_SOURCE_STATE, &now);
            // The voice has played to its end; a looped one doesn't get here by itself.
            if (now == AL_STOPPED)
            {
                source->Stop();
                continue;
            }
            if (source->isPaused && now == AL_PLAYING)
                alSourcePause(source->voice);
            else if (!source->isPaused && now == AL_PAUSED)
                startingVoices.push_back(source->voice);
        }
        // GiveVoice may have failed. A new voice gets its settings here, before it starts to
        // sound.
        if (source->voice)
            SetVoice(*source);
    }

    // In one call, so that tracks that belong together stay in step.
    if (!startingVoices.empty())
        alSourcePlayv(static_cast<ALsizei>(startingVoices.size()), startingVoices.data());
    startingVoices.clear();
}

// ---- The output ----

static void Mix()
{
    // Looked up once. Mix runs only while recording, so StartRecording has already found the
    // loopback extension that this function belongs to.
    static const auto render =
        reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
    // Only whole samples can be rendered: of 800.4 owed, 800 are rendered and 0.4 is carried over.
    // Otherwise the recording would slowly fall behind the frames.
    owedSamples += static_cast<double>(Clock::UnscaledDeltaTime()) * SoundOutput::rate;
    const auto count = static_cast<size_t>(owedSamples);
    owedSamples -= static_cast<double>(count);
    // Each sample is a left and right pair, hence the 2. The new ones are rendered into the added
    // tail.
    recording.resize(recording.size() + 2 * count);
    render(device, recording.data() + recording.size() - 2 * count, static_cast<ALCsizei>(count));
}

void SoundOutput::Update(const Transform& listener)
{
    // The device isn't touched until a sound has been started and there is a window.
    if (state == OutputState::Closed && !sources.empty() && Window::IsOpen())
    {
        state = OutputState::Opening;
        reader = std::thread(ReadClips);
    }
    if (state != OutputState::Speakers && state != OutputState::Recording)
        return;

    const Vector3 place = listener.Position(), ahead = listener.Forward(), up = listener.Rotation() * Vector3(0, 1, 0);
    // z is turned round as in SetPlace; if only one of them did so, sounds would come from the
    // wrong side.
    const std::array<ALfloat, 6> orientation{ahead.x, ahead.y, -ahead.z, up.x, up.y, -up.z};
    alcSuspendContext(context); // the mixer sees the whole frame's changes at once
    alListenerf(AL_GAIN, headroom);
    alListener3f(AL_POSITION, place.x, place.y, -place.z);
    alListenerfv(AL_ORIENTATION, orientation.data());
    UpdateVoices();
    alcProcessContext(context);
    // After alcProcessContext, so that the samples include this frame's changes.
    if (state == OutputState::Recording)
        Mix();
}

bool SoundOutput::StartRecording()
{
    // An output that is already chosen stays until Close, so this fails if the speakers were
    // opened or are missing.
    if (state != OutputState::Closed)
        return state == OutputState::Recording;

    const auto open =
        reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
    device = open ? open(nullptr) : nullptr;
    // Pairs of a name and a value, ended by 0. Mix relies on stereo with 16 bits per sample.
    constexpr std::array<ALCint, 9> format{ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                           ALC_SHORT_SOFT,           ALC_FREQUENCY,   rate,
                                           ALC_OUTPUT_LIMITER_SOFT,  ALC_TRUE,        0};
    context = device ? alcCreateContext(device, format.data()) : nullptr;
    if (!context || !alcMakeContextCurrent(context))
        return false;
    state = OutputState::Recording;
    return true;
}

// Leaves the recording empty, so the next call returns only what was mixed since.
std::vector<int16_t> SoundOutput::TakeRecording() { return std::exchange(recording, {}); }

void SoundOutput::Close()
{
    if (reader.joinable())
    {
        {
            // Without the lock, the thread could check isClosing just before the change and begin
            // to wait just after the notification, and join would never return.
            const std::lock_guard lock(clipsMutex);
            isClosing = true;
        }
        hasClips.notify_one();
        // The thread finishes the clips it is reading, which needs the context, so the context is
        // destroyed only after this. Resetting isClosing lets a later Update start a new thread.
        reader.join();
        isClosing = false;
    }
    awaitedClips.clear();
    foreseenClips.clear();
    // The voices end with their context, and a source must not keep the number of one that is
    // gone.
    for (SoundSource* source : sources)
        source->voice = 0;
    endingVoices.clear();
    recording.clear();
    owedSamples = 0;

    // A context must not be current when it is destroyed, and it has to go before its device.
    alcMakeContextCurrent(nullptr);
    if (context)
        alcDestroyContext(std::exchange(context, nullptr));
    if (device)
        alcCloseDevice(std::exchange(device, nullptr));
    state = OutputState::Closed;
}
