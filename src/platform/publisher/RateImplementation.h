#pragma once

#include <string>

class RateManagerDeleagate;

// Asks players to rate the game. By default, nothing happens and the result is false.
class RateImplementation
{
public:
    virtual ~RateImplementation() = default;

    virtual void StartWithDelegate(RateManagerDeleagate* /*managerDelegate*/) {}
    virtual bool CanShowRatePopup() { return false; }
    virtual bool ShowRatePopup() { return false; }
    virtual bool ShowRatePopupWithId(const std::string& /*identifier*/) { return false; }
    virtual void Disable() {}
    virtual void Enable() {}
    virtual void ExperienceCompleted() {}
    virtual bool RequestIgnoreAppOnBackgroundOnce() { return false; }
};

// Never asks players.
class FakeRateImplementation : public RateImplementation
{
};
