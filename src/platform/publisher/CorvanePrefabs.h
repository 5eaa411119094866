#pragma once

#include "platform/publisher/NotificationButton.h"
#include "screens/CorvaneSettingsButtons.h"

// The publisher's own pieces, the same in all its games. Its popups plug themselves in, as all do.
class CorvanePrefabs : public Component
{
public:
    static CorvanePrefabs* Instance(); // made when it is first asked for

    Ref<SceneObject> corvaneManagers; // below it the managers of the publisher's services

    // Added to the game's screens
    static constexpr auto newsFeedButton = &NotificationButton::AddTo;
    static constexpr auto settingsButtons = &CorvaneSettingsButtons::AddTo;

private:
    REFLECT(CorvanePrefabs, corvaneManagers)
};
