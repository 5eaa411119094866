#pragma once

#include "engine/Routine.h"
#include "platform/telemetry/KestromIds.h"
#include "platform/telemetry/KestromManager.h"

// What the game tells its telemetry: nothing is recorded, nothing leaves the device. It knows when the session began,
// which an advertisement or a sign-in over the game doesn't end.
class GameKestrom : public KestromManager
{
public:
    static GameKestrom* Instance() { return instance; } // none before the game manager has started

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnApplicationPause(bool isPaused) override;

    int64_t SessionBeginDate() const { return sessionBeginDate; } // local ticks
    void BlockSessionEnd() { blockSessionEnd = true; }
    void UnblockSessionEnd() { blockSessionEnd = false; }
    void OnSessionBegin() {}
    void OnSessionEnd(bool /*sessionEndBlocked*/) {}

    // Who plays, as the device and the game service know it. Both are given a few chances to answer.
    Routine FetchData();
    const std::string& UserId() const { return user_id; } // empty until then
    static void Log(const std::string& text);
    static std::string CleanForJSON(const std::string& text); // as the inside of a JSON string

    void TrackInit() {}
    void TrackVirtualCurrencyPurchase(const KestromIds::CurrencyName&, const std::string& /*currencyAmount*/,
                                      const std::string& /*productId*/, const KestromIds::ProductFamily&)
    {
    }
    // currencyBefore: the balance, -1 if the reporter doesn't give it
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
                          const KestromIds::AdReward* = nullptr) // none for an ad that brought nothing
    {
    }
    void TrackPrivacyPolicyConsent(const KestromIds::GDPRStep&, const KestromIds::GDPRContext&,
                                   const KestromIds::GDPRClickResult* = nullptr) // none for an impression
    {
    }

private:
    Routine Await(std::string what, float interval, std::function<bool()> isThere);
    void OnAdShown(bool isShown);
    void OnEnded(bool) { UnblockSessionEnd(); } // with whatever result

    static inline Ref<GameKestrom> instance;

    std::string user_id;
    int64_t sessionBeginDate = 0;
    bool blockSessionEnd = false;

    REFLECT(GameKestrom)
};
