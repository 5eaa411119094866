#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// Hands the game's wish for a video on to the store platform. The events belong to mediated ads, which this edition
// has none of.
class CVAdsManager : public SingletonComponent<CVAdsManager>
{
public:
    enum class InterstitialLocation
    {
        GAMEPLAY,
        ACHIEVEMENTS,
        SETTINGS
    };

    static inline Event<bool> OnVideoTryLoad, OnVideoShow, OnVideoFinish, OnInterstitialShow;
    static inline Event<> OnInterstitialFinish;

private:
    REFLECT(CVAdsManager)
};
