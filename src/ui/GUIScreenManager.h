#pragma once

#include "core/SingletonComponent.h"
#include "ui/GUIOrientationManger.h"
#include "ui/GUIScreen.h"

#include <deque>

class Camera;
class GameScreen;
class TransitionPlane;

// The full screens, one on top of the other, in a view of its own whose units are the window's pixels from its lower
// left corner. Everything below the manager is scaled to interface pixels.
//
// What is asked for happens one after the other, from the end of this frame on. Touches are locked meanwhile, and given
// back however it ends.
class GUIScreenManager : public SingletonComponent<GUIScreenManager>
{
public:
    using WhenDone = GUIControl::WhenDone;
    static inline Event<> OnLanguageFontsChanged;

    void OnCreate() override;
    void OnFirstFrame() override;

    // A screen that is still in the stack comes back as it was left, and onFinished isn't called. Another is made, and
    // onFinished follows its entrance.
    void ShowScreen(GUIScreenType type, WhenDone onFinished = nullptr, bool needForceTransitionPlane = false);
    // The top one. It stays in the stack unless it is removed; onFinished gets none if there was none.
    void HideCurrentScreen(bool needRemoveFromStack, WhenDone onFinished = nullptr,
                           bool needShowTransitionPlane = false);
    void HideCurrentAndShow(GUIScreenType type, bool needShowTransitionPlane = true);
    void ShowPreviousScreen(); // does nothing on the lowest one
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
    ::GameScreen* GameScreen() const; // defined beside that screen; none outside a match
    static float GuiScale(); // interface pixels in one of the window's

    GUIScreenType BeforeShopScreenType = GUIScreenType::None; // where the shop's back button leads

    // The menu celebrates a mode that was unlocked until the player has tapped it.
    bool IsNeedPlayUnlockVSHumanModeEffect = false, IsNeedPlayUnlockBirdHuntModeEffect = false,
         IsNeedPlayUnlockAppleModeEffect = false, IsNeedPlayUnlockTournamentModeEffect = false,
         IsNeedPlayUnlockMultiplayerModeEffect = false;

    Ref<Camera> uiCamera;
    std::vector<GUIScreenType> screensClearingHistory{GUIScreenType::Main, GUIScreenType::Versus, GUIScreenType::Game,
                                                      GUIScreenType::Result}; // template value: they end all others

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
    void CreateStartLoader(); // defined beside it

    std::deque<Request> requests;
    bool isAnswering = false;
    size_t answers = 0; // requests at the front that were made while answering
    Routine switching;
    Ref<GUIScreen> arriving; // a new one, until its entrance is over

    std::map<GUIScreenType, Ref<SceneObject>> templates; // made when first shown
    mutable std::vector<Ref<GUIScreen>> activeScreens; // the last is on top; one may stand there twice
    Ref<TransitionPlane> transitionPlane;

    REFLECT_IN_SOURCE(GUIScreenManager)
};
