#pragma once

#include <atomic>
#include <cstdint>
#include <string>

// A sound file, Ogg Vorbis. Its samples are read only if there is a sound output.
class SoundClip
{
public:
    explicit SoundClip(std::string path, float length = 0) : path(std::move(path)), length(length) {}
    ~SoundClip();
    SoundClip(const SoundClip&) = delete;
    SoundClip& operator=(const SoundClip&) = delete;

    const std::string& Path() const { return path; }
    float Length(); // seconds; read from the file if the constructor got none

private:
    friend class SoundOutput;
    enum class State
    {
        Unread,
        Awaited, // requested or being read
        Ready,
        Unreadable
    };
    bool Read(); // the whole file, into a buffer of the output; may be called on any thread

    const std::string path;
    float length;
    bool isStereo = false;
    uint32_t buffer = 0;
    std::atomic<State> state = State::Unread; // written last: if Ready, isStereo and buffer are valid
};
