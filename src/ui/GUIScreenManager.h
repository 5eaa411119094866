#pragma once

#include "core/SingletonComponent.h"
#include "core/TemplateSocket.h"
#include "ui/GUIControl.h"

class Camera;
class GameScreen;

ENUM(GUIScreenType, None = 0, Main = 1, Settings = 2, Result = 3, Game = 4, Pause = 5, Roulette = 6, Gift = 7,
     Versus = 8, Achievements = 9, MainScrollView = 10, Shop = 11, MainFennelhop = 12)

using ScreenTemplate = TemplateSocket<GUIScreenType>;

// The full screens, one over the other, in a view of its own whose units are the pixels of ScreenDimentions from the
// bottom left.
class GUIScreenManager : public SingletonComponent<GUIScreenManager>
{
public:
    using WhenDone = GUIControl::WhenDone;

    void OnCreate() override;
    void OnFrame() override;

    // The same screen again if it was only hidden. The main menu ends all others.
    void ShowScreen(GUIScreenType type, WhenDone onFinished = nullptr, bool needForceTransitionPlane = false);
    void HideCurrentScreen(bool needRemoveFromStack, WhenDone onFinished = nullptr,
                           bool needShowTransitionPlane = false);
    void HideCurrentAndShow(GUIScreenType type);
    void ShowPreviousScreen(); // and ends the present one

    GUIControl* CurrentActiveScreen() const;
    GUIScreenType ActiveScreen() const { return screens.empty() ? GUIScreenType::None : screens.back().type; }
    ::GameScreen* GameScreen() const; // defined beside that screen; none outside a match
    SceneObject* Find(GUIScreenType type) const;
    static float GuiScale(); // interface pixels in one of the window's

    Ref<Camera> uiCamera;

private:
    struct Entry
    {
        GUIScreenType type;
        Ref<SceneObject> screen;
    };
    void FitToWindow();

    std::vector<Entry> screens; // the last is on top

    REFLECT(GUIScreenManager)
};
