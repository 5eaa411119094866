/*
 * Keeps the local time at which the current session began. The first frame sets it, and a return
 * from a pause sets it again unless blockSessionEnd is on. Between OnEnable and OnDisable, the
 * object also listens to the sign-in and ad events.
 */
#include "platform/GameKestrom.h"

#include "engine/Clock.h"
#include "online/GameCenterManager.h"
#include "platform/CVAdsManager.h"

void GameKestrom::OnEnable()
{
    GameCenterManager::OnWillAuthenticate += {this, &GameKestrom::BlockSessionEnd};
    GameCenterManager::OnAuthentication += {this, &GameKestrom::OnEnded};
    CVAdsManager::OnInterstitialShow += {this, &GameKestrom::OnAdShown};
    CVAdsManager::OnInterstitialFinish += {this, &GameKestrom::UnblockSessionEnd};
    CVAdsManager::OnVideoShow += {this, &GameKestrom::OnAdShown};
    CVAdsManager::OnVideoFinish += {this, &GameKestrom::OnEnded};
}

// Must mirror OnEnable pair by pair, or a disabled object would still be called by these static
// events.
void GameKestrom::OnDisable()
{
    GameCenterManager::OnWillAuthenticate -= {this, &GameKestrom::BlockSessionEnd};
    GameCenterManager::OnAuthentication -= {this, &GameKestrom::OnEnded};
    CVAdsManager::OnInterstitialShow -= {this, &GameKestrom::OnAdShown};
    CVAdsManager::OnInterstitialFinish -= {this, &GameKestrom::UnblockSessionEnd};
    CVAdsManager::OnVideoShow -= {this, &GameKestrom::OnAdShown};
    CVAdsManager::OnVideoFinish -= {this, &GameKestrom::OnEnded};
}

void GameKestrom::OnFirstFrame() { sessionBeginDate = Clock::NowLocal(); }

// Resuming at 10:05 moves a session begun at 9:50 to 10:05, but with the block on it stays at
// 9:50.
void GameKestrom::OnApplicationPause(bool isPaused)
{
    if (!isPaused && !blockSessionEnd)
        sessionBeginDate = Clock::NowLocal();
}
