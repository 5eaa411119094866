#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/native/NxAndroidJavaSingletone.h"

// Reminders that the device shows at a given time, whether the game runs or not. All reminders with the same
// notificationKey are cancelled together.
class NxNotificationManager : public NxAndroidJavaSingletone<NxNotificationManager>
{
public:
    static void ScheduleLocalNotification(const std::string& notificationKey, const std::string& notificationId,
                                          const std::string& iconFileName, const std::string& title,
                                          const std::string& alertBody, int64_t fireDate); // see DateTime::localTicks
    static void CancelAllLocalNotification(const std::string& notificationKey)
    {
        CallStatic("NxNotificationManagerCancelAllLocalNotificationWithKey", notificationKey);
    }
};

struct NxNotificationSettings : ScriptableSingleton<NxNotificationSettings>
{
    std::string iconFileName;

    REFLECT(NxNotificationSettings, iconFileName)
};
