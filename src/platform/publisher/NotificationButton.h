#pragma once

#include "engine/Component.h"

class FlatTextMesh;
class GUIButton;
class InterfaceParts;

// The menu's way to the news board, with how many are unread. Without news it isn't there.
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
