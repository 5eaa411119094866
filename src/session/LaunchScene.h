#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"

class FlatProgressBar;

// The first picture, with a bar that says how far the game is. All that the game is made of lies beside the program,
// so that there is nothing to wait for between the bar's two ways.
class LoadingWithProgress : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnFrame() override;
    void Startup(Action<> completeCallback);

private:
    Routine Load(Action<> completeCallback);
    Routine FadeProgressBar(float current, float target); // percent

    Ref<FlatProgressBar> loadingBar; // template value

    REFLECT(LoadingWithProgress, loadingBar)
};

// What the program opens before the game's own scene.
class ExtLaunchScene : public Component
{
public:
    static void Open();

    void OnFirstFrame() override;

private:
    Routine StayUntilFirstScreen();

    REFLECT(ExtLaunchScene)
};
