#pragma once

#include "engine/Component.h"

class FlatUIItem;
class GUIControl;
class InterfaceParts;
struct ScreenPlace;

ENUM(FennelhopButtonType, None = 0, Anouncer = 1, MiniGame = 2, Fatality = 3)

// A button that leads to the studio's other game. In matches it isn't shown again once the player has tapped it.
class FennelhopButton : public Component
{
public:
    static SceneObject* MakeTemplate();          // a small one in the lower left corner
    static SceneObject* MakeAnnouncerTemplate(); // with the other game's hero and a speech bubble
    static void AddTo(InterfaceParts ui, const ScreenPlace& place); // a plain one, on any screen

    void OnEnable() override;
    void Show();
    void Hide();

private:
    void DownloadButton_OnClick();

    // Template values
    FennelhopButtonType buttonType{};
    Ref<GUIControl> showControl;
    Ref<FlatUIItem> downloadButton;

    REFLECT(FennelhopButton, buttonType, showControl, downloadButton)
};
