#pragma once

#include "platform/publisher/NotificationButton.h"
#include "screens/CorvaneSettingsButtons.h"

// The managers of the publisher's services, and the publisher's buttons.
class CorvanePrefabs : public Component
{
public:
    static CorvanePrefabs* Instance(); // created on first use

    Ref<SceneObject> corvaneManagers; // its children are the managers of the publisher's services

    // Functions that add the publisher's buttons to the game's screens
    static constexpr auto newsFeedButton = &NotificationButton::AddTo;
    static constexpr auto settingsButtons = &CorvaneSettingsButtons::AddTo;

private:
    REFLECT(CorvanePrefabs, corvaneManagers)
};
