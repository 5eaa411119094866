#include "progression/PlayerClock.h"

#include "core/CustomPlayerPrefs.h"
#include "engine/Clock.h"

int64_t PlayerClock::Now() { return Clock::NowLocal(); }

int64_t PlayerClock::Past(const std::string& key, int64_t fallback)
{
    const int64_t now = Now(), date = CustomPlayerPrefs::GetDateTime(key, fallback);
    if (date <= now)
        return date;
    CustomPlayerPrefs::SetDateTime(key, now);
    return now;
}
