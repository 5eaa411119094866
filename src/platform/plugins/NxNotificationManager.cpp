/*
 * Hands reminders to the platform side, which receives the time as formatted local time and the
 * icon as a bare name.
 */
#include "platform/plugins/NxNotificationManager.h"

#include "core/DateTime.h"

#include <filesystem>

// Formats the local time like this: 12/17/2026 14:58:06
static std::string GeneralPattern(int64_t localTicks)
{
    // ToIso() converts local time to UTC. ToLocal() cancels that out.
    const std::string iso = DateTime{DateTime::ToLocal(localTicks)}.ToIso();
    // From 2026-12-17T14:58:06, for example, this takes the month at 5, the day at 8, the year at
    // 0 and the time at 11.
    return iso.substr(5, 2) + "/" + iso.substr(8, 2) + "/" + iso.substr(0, 4) + " " + iso.substr(11, 8);
}

void NxNotificationManager::ScheduleLocalNotification(const std::string& notificationKey,
                                                      const std::string& notificationId,
                                                      const std::string& iconFileName, const std::string& title,
                                                      const std::string& alertBody, int64_t fireDate)
{
    // Drops the folder and the extension: icons/bell.png becomes bell.
    const std::string icon = std::filesystem::path(iconFileName).stem();
    CallStatic("NxNotificationManagerScheduleLocalNotification", notificationKey, notificationId, icon, title,
               alertBody, GeneralPattern(fireDate));
}
