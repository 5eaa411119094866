#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"

class FlatProgressBar;

// Says how far the game is. One store has a clock in its place.
class LoadingBar : public Component
{
public:
    void OnCreate() override;
    void UpdateProgress(float curValue, float maxValue);

    Ref<FlatProgressBar> progress; // template value

private:
    REFLECT(LoadingBar, progress)
};

// The first picture. Behind it the game fetches what it is made of, unless that lies beside the program: then there is
// nothing to wait for between the bar's two ways.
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

    // Template values
    Ref<LoadingBar> loadingBar;
    Ref<SceneObject> loadingGo2; // in the bar's place

    REFLECT(LoadingWithProgress, loadingBar, loadingGo2)
};

// What the program opens before the game's own scene.
class ExtLaunchScene : public Component
{
public:
    void OnFirstFrame() override;

protected:
    std::string sceneName = "IntroScene"; // that it leads to

private:
    void LoadScene();

    REFLECT(ExtLaunchScene)
};

// The same for whoever tries out the launch.
class LaunchTest : public ExtLaunchScene
{
public:
    LaunchTest() { sceneName = "Game"; }

private:
    REFLECT(LaunchTest)
};

// Marks what is in the program itself, not in a bundle.
class FirstLoad : public Component
{
    REFLECT(FirstLoad)
};
