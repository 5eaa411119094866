/*
 * Keeps the notification settings in CustomPlayerPrefs and reads them there on each call, so no
 * copy can become outdated. Only the general switch raises an event when it changes. Whether the
 * free chest has a reminder isn't stored but worked out from the player's statistics.
 */
#include "platform/NotifyManager.h"

#include "core/CustomPlayerPrefs.h"
#include "progression/ProposalManager.h"
#include "progression/StatisticsManager.h"

// Settings are saved under these names, so changing one would lose what players have chosen.
static const std::string LOCAL_NOTIFICATIONS_ENABLE_KEY = "LocalNotifyEnable",
                         REGISTERED_KEY = "IsNotificationsRegistered",
                         DAILY_GIFT_NOTIFICATION_ENABLED = "DailyGiftNotificationEnabled",
                         ADS_POPUP_NOTIFICATION_ENABLED = "AdsPopupNotificationEnabled";

bool NotifyManager::IsLocalNotificationsEnable() const
{
    return CustomPlayerPrefs::GetInt(LOCAL_NOTIFICATIONS_ENABLE_KEY, 1) != 0;
}

void NotifyManager::SetIsLocalNotificationsEnable(bool value)
{
    // Listeners hear only of real changes. Switching on what was never switched off stores
    // nothing, since the default is already on.
    if (value == IsLocalNotificationsEnable())
        return;
    CustomPlayerPrefs::SetInt(LOCAL_NOTIFICATIONS_ENABLE_KEY, value);
    // Comes after the value is stored, so that a listener that asks for it gets the new one.
    OnLocalNotificationsEnabled(value);
}

bool NotifyManager::IsNotificationsRegistered() const { return CustomPlayerPrefs::GetInt(REGISTERED_KEY) != 0; }
void NotifyManager::SetIsNotificationsRegistered(bool value) { CustomPlayerPrefs::SetInt(REGISTERED_KEY, value); }

void NotifyManager::TryToRegisterForLocalNotifications()
{
    if (!IsNotificationsRegistered())
        SetIsNotificationsRegistered(true);
}

// If 5 matches are required, a player with one opened chest gets false after 4 matches and true
// after 5. Without an opened chest, it stays false.
bool NotifyManager::IsFreeChestNotificationEnabled() const
{
    const StatisticsManager* statistics = StatisticsManager::Instance();
    return statistics->FreeChestsOpened() > 0 &&
           statistics->MathesCount() >= ProposalManager::Instance()->MinMatchesForFreeChest();
}

bool NotifyManager::IsDailyGiftNotificationEnabled() const
{
    return CustomPlayerPrefs::GetBool(DAILY_GIFT_NOTIFICATION_ENABLED);
}
void NotifyManager::SetIsDailyGiftNotificationEnabled(bool value)
{
    CustomPlayerPrefs::SetBool(DAILY_GIFT_NOTIFICATION_ENABLED, value);
}

bool NotifyManager::IsAdsPopupNotificationEnabled() const
{
    return CustomPlayerPrefs::GetBool(ADS_POPUP_NOTIFICATION_ENABLED);
}
void NotifyManager::SetIsAdsPopupNotificationEnabled(bool value)
{
    CustomPlayerPrefs::SetBool(ADS_POPUP_NOTIFICATION_ENABLED, value);
}
