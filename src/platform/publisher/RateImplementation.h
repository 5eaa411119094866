#pragma once

#include <string>

class RateManagerDeleagate;

// What asks players to rate the game. One that can't do something answers no.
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

// Where nobody is to be asked.
class FakeRateImplementation : public RateImplementation
{
};
