#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class SoundClip;
class SoundSource;
class Transform;

// Where sounds are heard: the speakers of a game that has a window, opened in the background with the first sound, or a
// recording. Otherwise there is none, and sounds take their time in silence.
class SoundOutput
{
public:
    static constexpr int32_t rate = 44100; // of recordings, a second

    static bool IsHeard(); // or will be in a moment

    // True once the clip is read, can't be read, or needn't be as nobody listens. Clips asked for in one frame are
    // ready in the same one.
    static bool Load(const std::shared_ptr<SoundClip>& clip);
    static bool CanRead(const SoundClip& clip);
    // Will be needed at some time: read when there is nothing else to do.
    static void Foresee(std::shared_ptr<SoundClip> clip);

    // From now on each frame is mixed into memory, in the game's time: left and right by turns. Only without speakers.
    static bool StartRecording();
    static std::vector<int16_t> TakeRecording(); // what has been mixed since

    static void Close(); // by whoever holds the clips, before they go

private:
    friend class SoundListener;
    friend class SoundSource;

    static void Update(const Transform& listener);
    static void Add(SoundSource* source);
    static void Remove(SoundSource* source);

    static void GiveVoice(SoundSource& source);
    static void SetVoice(const SoundSource& source);
    static void UpdateVoices();
    static void ReadClips(); // on a thread of its own
};
