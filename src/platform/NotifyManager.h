#pragma once

#include "core/DateTime.h"
#include "core/SingletonComponent.h"
#include "engine/Event.h"

#include <string>

// Reminders while the game is closed. What the player wants to be reminded of is kept; none is sent.
class NotifyManager : public SingletonComponent<NotifyManager>
{
public:
    static inline Event<bool> OnLocalNotificationsEnabled;

    bool IsLocalNotificationsEnable() const; // as long as the player doesn't switch them off
    void SetIsLocalNotificationsEnable(bool value);
    bool IsNotificationsRegistered() const;
    void SetIsNotificationsRegistered(bool value);
    void TryToRegisterForLocalNotifications();

    bool IsFreeChestNotificationEnabled() const; // from the player's second free chest on
    bool IsDailyGiftNotificationEnabled() const;
    void SetIsDailyGiftNotificationEnabled(bool value);
    bool IsAdsPopupNotificationEnabled() const; // of a fighter who can be had for videos
    void SetIsAdsPopupNotificationEnabled(bool value);

    // Whenever something has changed that reminders depend on. secondsForAdsPopup: until the next of a fighter's
    // videos.
    void UpdateNotifications(float /*secondsForAdsPopup*/, const std::string& /*characterName*/) {}
    void LocalNotificationEnable(bool, float /*secondsForAdsPopup*/, const std::string& /*characterName*/) {}
    void RegisterForLocalNotifications() {}
    void RegisterAdsPopupNotification(int64_t /*fireTime*/, const std::string& /*characterName*/) {}
    void RegisterDailyNotification(int32_t /*hours*/, int32_t /*minutes*/) {}
    void RegisterDailyGiftNotification() {}
    void RegisterFirstDailyWinNotification() {}
    void RegisterFreeChestNotification() {}
    static DateTime Max(DateTime a, DateTime b) { return a.localTicks < b.localTicks ? b : a; } // the later one

private:
    REFLECT(NotifyManager)
};
