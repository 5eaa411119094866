/*
 * Keeps a count, the dates of the latest `length` additions and the end of a wait in
 * CustomPlayerPrefs, so they outlast the object.
 */
#include "progression/VideoChain.h"

#include "core/CustomPlayerPrefs.h"
#include "progression/PlayerClock.h"

void VideoChain::Add()
{
    const int64_t now = PlayerClock::Now();
    const auto date = [this](int32_t number) { return keys.dates + std::to_string(number); };
    // Ascending order reads each date before it is overwritten. With a length of 3, dates a, b, c
    // become b, c, now. The first addition fills every slot with now, so slot 0 keeps that date
    // until the fourth.
    for (int32_t i = 1; i < length; i++)
        CustomPlayerPrefs::SetDateTime(date(i - 1), CustomPlayerPrefs::GetDateTime(date(i), now));
    CustomPlayerPrefs::SetDateTime(date(length - 1), now);
    CustomPlayerPrefs::SetInt(keys.count, Count() + 1);
    CustomPlayerPrefs::SaveAfterFrame();
}

int32_t VideoChain::Count() const { return CustomPlayerPrefs::GetInt(keys.count); }

double VideoChain::SecondsSinceFirst() const
{
    return static_cast<double>(PlayerClock::Since(keys.dates + "0", PlayerClock::Now())) / PlayerClock::second;
}

void VideoChain::Wait(double seconds) const
{
    // Fractions of a second are dropped: 90.7 waits 90.
    CustomPlayerPrefs::SetDateTime(keys.waitEnd,
                                   PlayerClock::Now() + static_cast<int64_t>(seconds) * PlayerClock::second);
}

double VideoChain::SecondsToWait() const
{
    const int64_t now = PlayerClock::Now(), end = CustomPlayerPrefs::GetDateTime(keys.waitEnd, now);
    const double left = static_cast<double>(std::max<int64_t>(end - now, 0)) / PlayerClock::second;
    if (left <= longestWait)
        return left;
    Wait(longestWait); // the clock was set back, and the wait begins anew
    return longestWait;
}
