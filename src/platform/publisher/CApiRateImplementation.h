#pragma once

#include "engine/Component.h"
#include "platform/native/NativeClass.h"
#include "platform/publisher/CorvaneManager.h"
#include "platform/publisher/RateManager.h"

// The publisher's native module that asks players to rate the game. It may call the callbacks on any thread.
class CApiRateImplementation : public Component, public RateImplementation
{
public:
    void StartWithDelegate(RateManagerDeleagate* managerDelegate) override;
    bool CanShowRatePopup() override { return Module().CallStatic<bool>("CanShowRatePopup"); }
    bool ShowRatePopup() override { return Module().CallStatic<bool>("ShowRatePopup"); }
    bool ShowRatePopupWithId(const std::string& identifier) override
    {
        return Module().CallStatic<bool>("ShowRatePopupWithId", identifier);
    }
    void Disable() override { Module().CallStatic("Disable"); }
    void Enable() override { Module().CallStatic("Enable"); }
    void ExperienceCompleted() override { Module().CallStatic("ExperienceCompleted"); }
    bool RequestIgnoreAppOnBackgroundOnce() override
    {
        return Module().CallStatic<bool>("RequestIgnoreAppOnBackgroundOnce");
    }

    // Callbacks for the module
    static void RateItPopupWillAppearCallback() { Tell(&RateManagerDeleagate::PopupWillAppearBehaviour); }
    static void RateItPopupDidAppearCallback() { Tell(&RateManagerDeleagate::PopupDidAppearBehaviour); }
    static void RatePopupWillDisappearCallback() { Tell(&RateManagerDeleagate::PopupWillDisappearBehaviour); }
    static void RateItPopupDidDisappearCallback() { Tell(&RateManagerDeleagate::PopupDidDisappearBehaviour); }
    static void RateItPopupBehaviourCallback(RateManagerDeleagate::Behaviour rate,
                                             RateManagerDeleagate::Behaviour cancel)
    {
        CorvaneManager::Tell(manager, &RateManagerDeleagate::ShowRatePopupBehaviour, rate, cancel);
    }

private:
    static NativeClass Module() { return NativeClass("cvrate"); }
    static void Tell(void (RateManagerDeleagate::*news)()) { CorvaneManager::Tell(manager, news); }

    static inline Ref<RateManagerDeleagate> manager;

    REFLECT(CApiRateImplementation)
};
