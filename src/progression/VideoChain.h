#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

// Limits how many videos can be watched in a row before the player has to wait. The chain consists of the latest
// videos, at most `length`.
class VideoChain
{
public:
    struct Keys
    {
        std::string count, dates, waitEnd;
    };
    VideoChain(Keys keys, int32_t length, int32_t longestWait) // longestWait in seconds
        : keys(std::move(keys)), length(std::max(length, 1)), longestWait(longestWait)
    {
    }

    void Add(); // records a watched video
    int32_t Count() const; // all videos watched so far
    double SecondsSinceFirst() const; // since the chain's first video; 0 if there is none
    // Whether the chain has `length` videos, all watched within the last `seconds`
    bool IsFull(double seconds) const { return Count() >= length && SecondsSinceFirst() < seconds; }

    void Wait(double seconds) const;
    double SecondsToWait() const; // never more than longestWait, even if the clock was set back

private:
    Keys keys;
    int32_t length;
    int32_t longestWait;
};
