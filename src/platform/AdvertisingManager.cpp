#include "platform/AdvertisingManager.h"

void AdvertisingManager::ShowVideo(Action<bool> callback)
{
    constexpr bool isRewardEarned = false; // no video can be shown yet
    OnVideoAdFinish(isRewardEarned);
    callback(isRewardEarned);
}
