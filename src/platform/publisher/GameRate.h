#pragma once

#include "platform/publisher/RateManager.h"

// This game's settings for asking players to rate it.
class GameRate : public RateManager
{
public:
    static GameRate* Instance() { return static_cast<GameRate*>(instance.Get()); } // the only subclass

    void OnCreate() override
    {
        RateManager::OnCreate();
        SetupTestSettings();
        Initialize();
    }
    void SetupTestSettings()
    {
        settings = {.WillUseNativePopup = true,
                    .Texts = {"rate_descr", "rate_invite", "rate_later", "rate_ok"},
                    .MinimumActiveTimePerSession = 100,
                    .QuestionLimitPerVersion = 1,
                    .MinimumSessionStarts = 2};
    }
    RateSettings GetSettings() override { return settings; }

private:
    void CustomRatePopupBehaviour(const Behaviour&, const Behaviour&) override {}
    std::string GetVersionString() const override { return "versionString"; } // all versions share one popup count

    RateSettings settings;

    REFLECT(GameRate)
};
