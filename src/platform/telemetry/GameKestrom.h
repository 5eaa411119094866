#pragma once

#include "engine/Routine.h"
#include "platform/telemetry/KestromIds.h"
#include "platform/telemetry/KestromManager.h"

// The game's telemetry. The Track functions do nothing: no event is recorded or sent. An advertisement or a sign-in
// that covers the game doesn't end the session.
class GameKestrom : public KestromManager
{
public:
    static GameKestrom* Instance() { return instance; } // none before the game manager has started

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnApplicationPause(bool isPaused) override;

    int64_t SessionBeginDate() const { return sessionBeginDate; } // local time in ticks, see Clock
    void BlockSessionEnd() { blockSessionEnd = true; }
    void UnblockSessionEnd() { blockSessionEnd = false; }
    void OnSessionBegin() {}
    void OnSessionEnd(bool /*sessionEndBlocked*/) {}

    // Waits a limited time for the device's advertising id, which becomes UserId(), and then for the sign-in to the
    // game service.
    Routine FetchData();
    const std::string& UserId() const { return user_id; } // empty while it isn't known
    static void Log(const std::string& text);
    static std::string CleanForJSON(const std::string& text); // escapes it for use in a JSON string

    void TrackInit() {}
    void TrackVirtualCurrencyPurchase(const KestromIds::CurrencyName&, const std::string& /*currencyAmount*/,
                                      const std::string& /*productId*/, const KestromIds::ProductFamily&)
    {
    }
    // currencyBefore: the balance before the change, -1 if the caller doesn't give it
    void TrackCurrencyFlow(const KestromIds::CurrencyMovement&, const KestromIds::Context&,
                           const KestromIds::CurrencyName&, int32_t /*amount*/, const KestromIds::Placement&,
                           int32_t /*currencyBefore*/)
    {
    }
    void TrackMatchEnd(const KestromIds::GameMode&, int32_t /*seconds*/, const std::string& /*characterID*/,
                       const KestromIds::MatchResult&, const KestromIds::MatchEndReason&)
    {
    }
    void TrackCharacterAction(const std::string& /*characterID*/, const KestromIds::Action&, const KestromIds::Origin&,
                              const std::string& /*referenceId*/)
    {
    }
    void TrackAdvertising(const KestromIds::AdType&, const KestromIds::AdPhase&,
                          const KestromIds::AdReward* = nullptr) // none if the ad gave no reward
    {
    }
    void TrackPrivacyPolicyConsent(const KestromIds::GDPRStep&, const KestromIds::GDPRContext&,
                                   const KestromIds::GDPRClickResult* = nullptr) // none for an impression
    {
    }

private:
    Routine Await(std::string what, float interval, std::function<bool()> isThere);
    void OnAdShown(bool isShown);
    void OnEnded(bool) { UnblockSessionEnd(); } // called at the end of a sign-in or a video

    static inline Ref<GameKestrom> instance;

    std::string user_id;
    int64_t sessionBeginDate = 0;
    bool blockSessionEnd = false;

    REFLECT(GameKestrom)
};
