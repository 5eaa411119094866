#pragma once

#include "core/SingletonComponent.h"
#include "ui/GUIOrientationManger.h"
#include "ui/GUIScreen.h"

class Camera;
class GameScreen;

// The full screens, one over the other, in a view of its own whose units are the pixels of ScreenDimentions from the
// bottom left.
class GUIScreenManager : public SingletonComponent<GUIScreenManager>
{
public:
    using WhenDone = GUIControl::WhenDone;

    void OnCreate() override;

    // The same screen again if it was only hidden. The main menu ends all others.
    void ShowScreen(GUIScreenType type, WhenDone onFinished = nullptr, bool needForceTransitionPlane = false);
    void HideCurrentScreen(bool needRemoveFromStack, WhenDone onFinished = nullptr,
                           bool needShowTransitionPlane = false);
    void HideCurrentAndShow(GUIScreenType type, WhenDone onFinished = nullptr, bool needShowTransitionPlane = true);
    void ShowPreviousScreen(); // and ends the present one

    GUIScreen* CurrentActiveScreen() const;
    GUIScreenType ActiveScreen() const { return screens.empty() ? GUIScreenType::None : screens.back().type; }
    ::GameScreen* GameScreen() const; // defined beside that screen; none outside a match
    GUIScreen* GetScreenByType(GUIScreenType type) const; // may be hidden; none if there is none
    static float GuiScale(); // interface pixels in one of the window's

    Ref<Camera> uiCamera;

private:
    struct Entry
    {
        GUIScreenType type;
        Ref<SceneObject> screen;
    };
    void FitToWindow();
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType);

    std::vector<Entry> screens; // the last is on top

    REFLECT(GUIScreenManager)
};
