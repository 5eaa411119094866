#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

// Videos that may be watched one after the other before the player has to wait. What was watched is stored.
class VideoChain
{
public:
    struct Keys
    {
        std::string count, dates, waitEnd;
    };
    VideoChain(Keys keys, int32_t length, int32_t longestWait) // seconds
        : keys(std::move(keys)), length(std::max(length, 1)), longestWait(longestWait)
    {
    }

    void Add(); // one has been watched
    int32_t Count() const; // ever
    double SecondsSinceFirst() const; // of the last ones that fill the chain; 0 without any
    bool IsFull(double seconds) const
    {
        return Count() >= length && SecondsSinceFirst() < seconds;
    } // in so short a time

    void Wait(double seconds) const;
    double SecondsToWait() const; // never longer than that, wherever the clock was set since

private:
    Keys keys;
    int32_t length;
    int32_t longestWait;
};
