#pragma once

#include "engine/Component.h"

class FlatTextMesh;
class GUIButton;
class InterfaceParts;

// The menu's button for the news board, with the number of unread messages. It is hidden while there are no messages.
class NotificationButton : public Component
{
public:
    static void AddTo(InterfaceParts page);

    void OnEnable() override;

    void show(bool isShown);
    void setUnreadMessagesCounter(uint32_t counter);

private:
    void TanglewickNewsfeed_OnNewsChanged();
    void NotificationButton_OnClick();

    // Template values
    Ref<SceneObject> buttonCellObj, bubbleSprite;
    Ref<GUIButton> buttonItem;
    Ref<FlatTextMesh> counterLabel;

    REFLECT(NotificationButton, buttonCellObj, bubbleSprite, buttonItem, counterLabel)
};
