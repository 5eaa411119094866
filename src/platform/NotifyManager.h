#pragma once

#include "core/CustomPlayerPrefs.h"
#include "core/SingletonComponent.h"
#include "engine/Event.h"

// Reminders while the game is closed: the player's switches are kept, but a desktop is sent none.
class NotifyManager : public SingletonComponent<NotifyManager>
{
public:
    static inline Event<bool> OnLocalNotificationsEnabled;

    bool IsLocalNotificationsEnable() const { return CustomPlayerPrefs::GetInt("LocalNotifyEnable", 1) != 0; }
    void SetIsLocalNotificationsEnable(bool value)
    {
        if (value == IsLocalNotificationsEnable())
            return;
        CustomPlayerPrefs::SetInt("LocalNotifyEnable", value);
        OnLocalNotificationsEnabled(value);
    }
    void SetIsDailyGiftNotificationEnabled(bool value)
    {
        CustomPlayerPrefs::SetBool("DailyGiftNotificationEnabled", value);
    }
    void SetIsAdsPopupNotificationEnabled(bool value)
    {
        CustomPlayerPrefs::SetBool("AdsPopupNotificationEnabled", value);
    }
    void TryToRegisterForLocalNotifications() { CustomPlayerPrefs::SetInt("IsNotificationsRegistered", 1); }
    void UpdateNotifications(float /*secondsForAdsPopup*/, const std::string& /*characterName*/) {}

private:
    REFLECT(NotifyManager)
};
