#pragma once

#include <atomic>
#include <cstdint>
#include <string>

// A sound file, Ogg Vorbis. It is read once there is somebody to hear it.
class SoundClip
{
public:
    explicit SoundClip(std::string path, float length = 0) : path(std::move(path)), length(length) {}
    ~SoundClip();
    SoundClip(const SoundClip&) = delete;
    SoundClip& operator=(const SoundClip&) = delete;

    const std::string& Path() const { return path; }
    float Length(); // seconds; read from the file if the maker didn't say it

private:
    friend class SoundOutput;
    enum class State
    {
        Unread,
        Awaited, // by the thread that reads clips
        Ready,
        Unreadable
    };
    bool Read(); // all of it into a buffer of the output; from any thread

    const std::string path;
    float length;
    bool isStereo = false;
    uint32_t buffer = 0;
    std::atomic<State> state = State::Unread; // the last to be written
};
