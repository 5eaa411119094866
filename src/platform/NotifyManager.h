#pragma once

#include "core/DateTime.h"
#include "core/SingletonComponent.h"
#include "engine/Event.h"

#include <string>

// Notifications that remind the player while the game is closed. His settings are stored, but no notification is sent.
class NotifyManager : public SingletonComponent<NotifyManager>
{
public:
    static inline Event<bool> OnLocalNotificationsEnabled;

    bool IsLocalNotificationsEnable() const; // true unless the player has switched them off
    void SetIsLocalNotificationsEnable(bool value);
    bool IsNotificationsRegistered() const;
    void SetIsNotificationsRegistered(bool value);
    void TryToRegisterForLocalNotifications();

    bool IsFreeChestNotificationEnabled() const; // true after the first free chest and enough matches
    bool IsDailyGiftNotificationEnabled() const;
    void SetIsDailyGiftNotificationEnabled(bool value);
    bool IsAdsPopupNotificationEnabled() const; // the reminder to watch the remaining videos for a new fighter
    void SetIsAdsPopupNotificationEnabled(bool value);

    // secondsForAdsPopup: time until the next video for a new fighter
    void UpdateNotifications(float /*secondsForAdsPopup*/, const std::string& /*characterName*/) {}
    void LocalNotificationEnable(bool, float /*secondsForAdsPopup*/, const std::string& /*characterName*/) {}
    void RegisterForLocalNotifications() {}
    void RegisterAdsPopupNotification(int64_t /*fireTime*/, const std::string& /*characterName*/) {}
    void RegisterDailyNotification(int32_t /*hours*/, int32_t /*minutes*/) {}
    void RegisterDailyGiftNotification() {}
    void RegisterFirstDailyWinNotification() {}
    void RegisterFreeChestNotification() {}
    static DateTime Max(DateTime a, DateTime b) { return a.localTicks < b.localTicks ? b : a; }

private:
    REFLECT(NotifyManager)
};
