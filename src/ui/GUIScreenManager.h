#pragma once

#include "core/SingletonComponent.h"
#include "ui/GUIOrientationManger.h"
#include "ui/GUIScreen.h"

#include <deque>

class Camera;
class GameScreen;
class TransitionPlane;

// Shows the screens, which fill the view and form a stack. They are laid out in interface pixels, and the manager's
// object scales them to the window's pixels.
//
// Calls that show or hide a screen are queued and carried out one after the other, not before the end of the frame.
// Touches are locked meanwhile.
class GUIScreenManager : public SingletonComponent<GUIScreenManager>
{
public:
    using WhenDone = GUIControl::WhenDone;
    static inline Event<> OnLanguageFontsChanged;

    void OnCreate() override;
    void OnFirstFrame() override;

    // A screen that is still in the stack comes back as it was left, and onFinished isn't called. Otherwise the screen
    // is created, and onFinished is called after its entrance.
    void ShowScreen(GUIScreenType type, WhenDone onFinished = nullptr, bool needForceTransitionPlane = false);
    // Hides the top screen, which stays in the stack unless needRemoveFromStack is true.
    void HideCurrentScreen(bool needRemoveFromStack, WhenDone onFinished = nullptr,
                           bool needShowTransitionPlane = false);
    void HideCurrentAndShow(GUIScreenType type, bool needShowTransitionPlane = true);
    void ShowPreviousScreen(); // does nothing if the stack has only one entry
    bool IsSwitching() const { return switching.IsRunning(); } // until the player can touch the new screen

    GUIScreen* CurrentActiveScreen() const; // the top one
    GUIScreenType ActiveScreen() const;
    GUIScreen* GetScreenByType(GUIScreenType type) const; // may be hidden; none if it isn't in the stack
    template <class T>
    T* GetScreen(GUIScreenType type) const // as its own class
    {
        GUIScreen* screen = GetScreenByType(type);
        return screen ? screen->As<T>() : nullptr;
    }
    ::GameScreen* GameScreen() const; // defined in GameScreen.cpp; null outside a match
    static float GuiScale(); // interface pixels per window pixel

    GUIScreenType BeforeShopScreenType = GUIScreenType::None; // where the shop's back button leads

    // true: the mode was unlocked and hasn't been chosen since. The menu highlights it.
    bool IsNeedPlayUnlockVSHumanModeEffect = false, IsNeedPlayUnlockBirdHuntModeEffect = false,
         IsNeedPlayUnlockAppleModeEffect = false, IsNeedPlayUnlockTournamentModeEffect = false,
         IsNeedPlayUnlockMultiplayerModeEffect = false;

    Ref<Camera> uiCamera;
    std::vector<GUIScreenType> screensClearingHistory{GUIScreenType::Main, GUIScreenType::Versus, GUIScreenType::Game,
                                                      GUIScreenType::Result}; // showing one destroys all other screens

private:
    struct Request
    {
        bool isShow;
        GUIScreenType type;
        bool isRemoved;
        WhenDone onFinished;
        bool needsPlane;
    };
    void Ask(Request request);
    Routine Switch();
    void Answer(WhenDone onFinished, GUIControl* control);
    void Show(Request request);
    Routine Hide(Request request);
    Routine OpenCurtain();
    GUIScreen* MakeScreen(GUIScreenType type);
    void EndOtherScreens(const GUIScreen* kept);
    void ForgetDestroyed() const;

    void FitToWindow();
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType);
    void LocalisationManager_OnLanguageChanged();
    void CreateStartLoader(); // defined in TapToStartScreen.cpp

    std::deque<Request> requests;
    bool isAnswering = false;
    size_t answers = 0; // number of requests that the running callback has made
    Routine switching;
    Ref<GUIScreen> arriving; // a new screen whose onFinished hasn't been called yet

    std::map<GUIScreenType, Ref<SceneObject>> templates; // each is created when its screen is first shown
    mutable std::vector<Ref<GUIScreen>> activeScreens; // the last is on top; a screen may be listed twice
    Ref<TransitionPlane> transitionPlane;

    REFLECT_IN_SOURCE(GUIScreenManager)
};
