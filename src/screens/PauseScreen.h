#pragma once

#include "ui/GUIScreen.h"

class GUIButton;
class GUIPopup;

// Over a halted match, or over one that goes on online: back to it, or away to the menu, and the sound's switches.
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
    void Leave(); // asks first where more is lost than this duel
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

    float inGameCategoryVolume = 1; // of the match's sounds, which are silent meanwhile

    REFLECT(PauseScreen, buttonMenu, buttonResume, buttonMusic, buttonSound)
};
