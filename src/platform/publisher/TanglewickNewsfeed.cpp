/*
 * Starts the news board with this game's settings and stores what the board reports. Each report
 * is saved first and then announced through OnNewsChanged.
 */
#include "platform/publisher/TanglewickNewsfeed.h"

#include "core/BundlePrefix.h"
#include "core/DebugBuild.h"

void TanglewickNewsfeed::OnEnable()
{
    ListenWhileEnabled(GUIOrientationManger::OnDeviceOrientationChanged,
                       &TanglewickNewsfeed::GUIOrientationManger_OnDeviceOrientationChanged);
}

void TanglewickNewsfeed::OnFirstFrame()
{
    constexpr int32_t urgentMessagesDelay = 60; // seconds
    // From here on the board can ask this object for its settings and send it events.
    implementation->StartNewsfeed(this);
    SetUrgentMessagesDelay(urgentMessagesDelay);
}

NewsfeedSettings TanglewickNewsfeed::Game_GetSettings()
{
    // HasToShowBadge isn't named, so it keeps its default, false.
    return {.ApplicationId = BundlePrefix::BundleID(), .IsSandbox = isDebugBuild, .MinimumSessionDuration = 20};
}

void TanglewickNewsfeed::Game_OnAvailabilityChanged(uint32_t availability)
{
    CustomDebug::Log("Game_OnAvailabilityChanged: " + std::to_string(availability));
    // Only the value 1 counts as available; 0 and other values hide the news button.
    messagesAvailability = availability == 1;
    OnNewsChanged();
}

void TanglewickNewsfeed::Game_OnUnreadMessagesCountChanged(uint32_t currentUnreadMessagesCount)
{
    CustomDebug::Log("Game_OnUnreadMessagesCountChanged: " + std::to_string(currentUnreadMessagesCount));
    nrOfMessagesAvailable = currentUnreadMessagesCount;
    // The event carries no data and listeners read the count back from this object, so it has to
    // be stored before.
    OnNewsChanged();
}

// The board is made for wide screens, so it is closed when the screen becomes taller than wide.
void TanglewickNewsfeed::GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType orientation)
{
    if (orientation == GUILayouterRotationType::Portrait && IsShowingNewsfeed())
        DismissBoard();
}
