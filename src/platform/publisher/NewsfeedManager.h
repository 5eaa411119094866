/*
 * Connects the game to a news board in both directions. Calls such as ShowBoard() are forwarded to
 * implementation, while the board's events arrive through the delegate interface and are passed on
 * to the protected Game_ methods, which a subclass has to define. OnCreate() sets implementation,
 * and the forwarding methods don't check it, so they must not be called earlier. Nothing here
 * hands the manager to the implementation as its delegate; that is left to the subclass.
 */
#pragma once

#include "engine/Component.h"
#include "platform/publisher/NewsfeedImplementation.h"

#include <string>

struct NewsfeedSettings
{
    std::string ApplicationId;
    // Both stay false unless the subclass sets them, so a field left out of a designated
    // initialiser is simply off.
    bool IsSandbox = false, HasToShowBadge = false;
    int32_t MinimumSessionDuration = 0; // seconds

    REFLECT(NewsfeedSettings, ApplicationId, IsSandbox, HasToShowBadge, MinimumSessionDuration)
};

// Provides the settings of the news board and receives its events.
class NewsfeedManagerDeleagate
{
public:
    virtual ~NewsfeedManagerDeleagate() = default;
    virtual NewsfeedSettings GetSettings() = 0;
    virtual void OnBoardWillAppear() = 0;
    virtual void OnBoardDidAppear() = 0;
    virtual void OnBoardWillDisappear() = 0;
    virtual void OnBoardDidDisappear() = 0;
    virtual void OnAvailabilityChanged(uint32_t availability) = 0; // 1: there are messages
    virtual void OnUnreadMessagesCountChanged(uint32_t currentUnreadMessagesCount) = 0;
};

// The publisher's news board.
class NewsfeedManager : public Component, public NewsfeedManagerDeleagate
{
public:
    void OnCreate() override;
    void SetImplementation() {} // does nothing: OnCreate() always chooses the publisher's native module

    // Shorter names for the three counts below. Nothing is cached here: every call asks the
    // implementation again.
    int32_t UnreadNews() const { return GetUnreadMessagesCount(); }
    int32_t UnreadUrgents() const { return GetUnreadUrgentMessagesCount(); }
    int32_t TotalNews() const { return GetMessagesCount(); }
    // True from OnBoardDidAppear() until OnBoardDidDisappear(). The two Will events don't change
    // it, so it is still false while the board is about to open and still true while it is about
    // to close.
    bool IsShowingNewsfeed() const { return isShowingNewsfeed; }
    bool ShowBoard() { return implementation->ShowBoard(); }
    bool ShowUrgentBoard() { return implementation->ShowUrgentBoard(); }
    void DismissBoard() { implementation->DismissBoard(); }
    int32_t GetUnreadMessagesCount() const { return implementation->GetUnreadMessagesCount(); }
    int32_t GetUnreadUrgentMessagesCount() const { return implementation->GetUnreadUrgentMessagesCount(); }
    int32_t GetMessagesCount() const { return implementation->GetMessagesCount(); }
    int32_t GetMinimumSessionDuration() const { return implementation->GetMinimumSessionDuration(); }
    void SetMinimumSessionDuration(int32_t duration) { implementation->SetMinimumSessionDuration(duration); }
    int32_t GetUrgentMessagesDelay() const { return implementation->GetUrgentMessagesDelay(); }
    void SetUrgentMessagesDelay(int32_t duration) { implementation->SetUrgentMessagesDelay(duration); }
    void SetSandBox(bool sandBoxMode) { implementation->SetSandBox(sandBoxMode); }
    void SetNativeLogsEnabled(bool isEnabled) { implementation->SetLogsEnabled(isEnabled); }
    void SetShowBadge(bool showBadge) { implementation->SetShowBadge(showBadge); }
    bool CanShowUrgentBoard() const { return implementation->CanShowUrgentBoard(); }
    bool IsRunning() const { return implementation->IsRunning(); }
    void Reset() { implementation->Reset(); }

    NewsfeedSettings GetSettings() override { return Game_GetSettings(); }
    void OnBoardWillAppear() override { Game_OnBoardWillAppear(); }
    void OnBoardDidAppear() override;
    void OnBoardWillDisappear() override { Game_OnBoardWillDisappear(); }
    void OnBoardDidDisappear() override;
    void OnAvailabilityChanged(uint32_t availability) override { Game_OnAvailabilityChanged(availability); }
    void OnUnreadMessagesCountChanged(uint32_t currentUnreadMessagesCount) override
    {
        Game_OnUnreadMessagesCountChanged(currentUnreadMessagesCount);
    }

protected:
    // A subclass handles events here and not in the public overrides. If it replaced
    // OnBoardDidAppear() without calling the base, isShowingNewsfeed would no longer be updated.
    virtual NewsfeedSettings Game_GetSettings() = 0;
    virtual void Game_OnBoardWillAppear() = 0;
    virtual void Game_OnBoardDidAppear() = 0;
    virtual void Game_OnBoardWillDisappear() = 0;
    virtual void Game_OnBoardDidDisappear() = 0;
    virtual void Game_OnAvailabilityChanged(uint32_t availability) = 0;
    virtual void Game_OnUnreadMessagesCountChanged(uint32_t currentUnreadMessagesCount) = 0;

    // Held as the base type, so code that needs a subclass's members has to cast it.
    static inline Ref<NewsfeedManager> instance;

    Ref<NewsfeedImplementation> implementation;

private:
    bool isShowingNewsfeed = false;

    REFLECT(NewsfeedManager)
};
