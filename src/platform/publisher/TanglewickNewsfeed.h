/*
 * Gives the rest of the game one place to read the state of the news. The availability and the
 * unread count come from separate callbacks and are cached here, whereas the urgent count is asked
 * from the implementation on each call. Code that shows the news subscribes to OnNewsChanged and
 * then reads the getters through Instance().
 */
#pragma once

#include "core/CustomDebug.h"
#include "engine/Event.h"
#include "platform/publisher/NewsfeedManager.h"
#include "ui/GUIOrientationManger.h"

// This game's news board: its settings, and the number of unread messages.
class TanglewickNewsfeed : public NewsfeedManager
{
public:
    // Raised after either value has changed, or been reported again unchanged, so listeners should
    // expect repeated calls.
    static inline Event<> OnNewsChanged;
    static TanglewickNewsfeed* Instance() { return static_cast<TanglewickNewsfeed*>(instance.Get()); } // only subclass

    void OnEnable() override;
    void OnFirstFrame() override;

    bool MessagesAvailability() const { return messagesAvailability; }
    uint32_t NrOfMessagesAvailable() const { return nrOfMessagesAvailable; } // unread
    // Unread urgent messages alone aren't enough: the board must also allow them to be shown now.
    bool AreThereShowableUrgents() const { return GetUnreadUrgentMessagesCount() > 0 && CanShowUrgentBoard(); }

private:
    NewsfeedSettings Game_GetSettings() override;
    void Game_OnBoardWillAppear() override { CustomDebug::Log("Game_OnBoardWillAppear"); }
    void Game_OnBoardDidAppear() override { CustomDebug::Log("Game_OnBoardDidAppear"); }
    void Game_OnBoardWillDisappear() override { CustomDebug::Log("Game_OnBoardWillDisappear"); }
    void Game_OnBoardDidDisappear() override { CustomDebug::Log("Game_OnBoardDidDisappear"); }
    void Game_OnAvailabilityChanged(uint32_t availability) override;
    void Game_OnUnreadMessagesCountChanged(uint32_t currentUnreadMessagesCount) override;
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType orientation);

    bool messagesAvailability = false;
    uint32_t nrOfMessagesAvailable = 0;

    REFLECT(TanglewickNewsfeed)
};
