#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class SoundClip;
class SoundSource;
class Transform;

// The output of all sounds: the speakers, if the game has a window, or a recording. The speakers are opened in the
// background with the first sound. Without an output, sounds last as long as usual, but silently.
class SoundOutput
{
public:
    static constexpr int32_t rate = 44100; // samples per second in a recording

    static bool IsHeard(); // also true while the speakers are being opened

    // Requests a clip. True once it is read or can't be read, and always without an output.
    static bool Load(const std::shared_ptr<SoundClip>& clip);
    static bool CanRead(const SoundClip& clip);
    // Reads a clip in advance, when no requested clip is waiting.
    static void Foresee(std::shared_ptr<SoundClip> clip);

    // From now on the sound is mixed into memory, with alternating left and right samples. False if that is impossible,
    // for example since the speakers are in use.
    static bool StartRecording();
    static std::vector<int16_t> TakeRecording(); // the samples since the last call

    static void Close();

private:
    friend class SoundListener;
    friend class SoundSource;

    static void Update(const Transform& listener);
    static void Add(SoundSource* source);
    static void Remove(SoundSource* source);

    static void GiveVoice(SoundSource& source);
    static void SetVoice(const SoundSource& source);
    static void UpdateVoices();
    static void ReadClips(); // runs on its own thread; first opens the speakers
};
