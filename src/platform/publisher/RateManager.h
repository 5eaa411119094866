/*
 * Stands between the game and the implementation of the rating popup. Requests go down to
 * implementation, and its events come back through the delegate interface, where they update the
 * state and call the subclass's hooks. OnCreate() has to run first because it sets implementation,
 * which the other methods use unchecked; Initialize() then passes this object on as the delegate.
 * A subclass must supply the settings, the version string and the custom popup.
 */
#pragma once

#include "engine/Component.h"
#include "platform/publisher/RateImplementation.h"

#include <functional>

struct RateTexts // keys of the popup's texts
{
    std::string Title, Message, LaterButton, OkButton;

    REFLECT(RateTexts, Title, Message, LaterButton, OkButton)
};

// When players are asked to rate the game, and with which texts
struct RateSettings
{
    bool WillUseNativePopup = false;
    RateTexts Texts;
    float MinimumActiveTimePerSession = 0; // seconds
    int32_t QuestionLimitPerVersion = 0, MinimumSessionStarts = 0;
    float MinimumDaysInterval = 0;
    int32_t MinimumPositiveExperiences = 0;
    bool ShouldUseIOSNativePopup = false;

    REFLECT(RateSettings, WillUseNativePopup, Texts, MinimumActiveTimePerSession, QuestionLimitPerVersion,
            MinimumSessionStarts, MinimumDaysInterval, MinimumPositiveExperiences, ShouldUseIOSNativePopup)
};

// Provides the settings of the rating popup and receives its events.
class RateManagerDeleagate
{
public:
    using Behaviour = std::function<void()>;

    virtual ~RateManagerDeleagate() = default;
    virtual RateSettings GetSettings() = 0;
    virtual void PopupWillAppearBehaviour() = 0;
    virtual void PopupDidAppearBehaviour() = 0;
    virtual void PopupWillDisappearBehaviour() = 0;
    virtual void PopupDidDisappearBehaviour() = 0;
    virtual void ShowRatePopupBehaviour(const Behaviour& rate, const Behaviour& cancel) = 0;
};

// Asks players to rate the game.
class RateManager : public Component, public RateManagerDeleagate
{
public:
    void OnCreate() override;

    void Initialize() { implementation->StartWithDelegate(this); }
    void ShowPopupOnConditions(const std::string& identifier = "");
    bool IsShowingPopup() const { return isShowingPopup; }
    void Disable() { implementation->Disable(); }
    void Enable() { implementation->Enable(); }
    void ExperienceCompleted() { implementation->ExperienceCompleted(); }
    bool RequestIgnoreAppOnBackgroundOnce() { return implementation->RequestIgnoreAppOnBackgroundOnce(); }

    // The flag is already true before the popup is visible. It stays true while the popup closes,
    // since the next Will event is ignored and only PopupDidDisappearBehaviour() clears it.
    void PopupWillAppearBehaviour() override { isShowingPopup = true; }
    void PopupDidAppearBehaviour() override;
    void PopupWillDisappearBehaviour() override {}
    void PopupDidDisappearBehaviour() override;
    void ShowRatePopupBehaviour(const Behaviour& rate, const Behaviour& cancel) override
    {
        CustomRatePopupBehaviour(rate, cancel);
    }

protected:
    virtual void CustomRatePopupBehaviour(const Behaviour& rate, const Behaviour& cancel) = 0;
    // ShowPopupOnConditions() does nothing unless this and ConditionsAreMet() are both true. By
    // default neither holds the popup back.
    virtual bool RateIsEnabled() const { return true; }
    virtual bool ConditionsAreMet() const { return true; }
    virtual std::string GetVersionString() const = 0;
    // Called after the flag and the stored count have been updated, so an override sees the new
    // state.
    virtual void OnPopupShown() {}
    virtual void OnPopupDismissed() {}

    static inline Ref<RateManager> instance;

private:
    // For version "1.2.0" the key is "rate_num_shown_version_1.2.0". A change in the format of
    // GetVersionString() would start the count again.
    std::string ShownCountKey() const { return "rate_num_shown_version_" + GetVersionString(); }

    Ref<RateImplementation> implementation;
    int32_t numPopupsShownInCurrentVersion = 0;
    bool isShowingPopup = false;

    REFLECT(RateManager)
};
