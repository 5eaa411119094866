#pragma once

#include "ui/GUIScreen.h"

class GUIButton;
class GUIPopup;

// The screen over a paused match, or over an online match, which goes on. From here the player continues or leaves, and
// switches sound and music.
class PauseScreen : public GUIScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void OnDisable() override;

    using GUIScreen::Hide;
    using GUIScreen::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override { Resume(); }

private:
    void Resume();
    void Leave(); // in some modes, asks the player first
    void LeavePopup_OnLeaves(GUIPopup* popup);
    static void LeaveGame();
    void HushMatch();
    void ShowSwitches();
    void SoundButton_OnClick();
    void MusicButton_OnClick();
    void AudioManager_OnMusicChanged(bool isEnabled);
    void AudioManager_OnSoundChanged(bool isEnabled);

    // Template values
    Ref<GUIButton> buttonMenu, buttonResume, buttonMusic, buttonSound;

    float inGameCategoryVolume = 1; // volume of the match's sounds, restored when this screen is left

    REFLECT(PauseScreen, buttonMenu, buttonResume, buttonMusic, buttonSound)
};
