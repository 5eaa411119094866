#pragma once

#include "engine/Skeleton.h"
#include "ui/GUIScreen.h"

class CorvaneSettingsButtons;
class FlatTextMesh;
class FlatUIItem;
class GUIButton;

// The settings: sound, music, language and more. The fighter beside them dances while the music is on.
class SettingsScreen : public GUIScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void OnDisable() override;

    using GUIScreen::Hide;
    using GUIScreen::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override;
    void BankButton_OnClick(); // opens the shop, whose back button leads back here

private:
    void ShowSwitches();
    void ShowBalances();
    void StatisticsManager_OnBalanceChanged(int32_t) { ShowBalances(); }
    void AudioManager_OnMusicChanged(bool isEnabled);
    void AudioManager_OnSoundChanged(bool isEnabled);
    void SoundButton_OnClick();
    void MusicButton_OnClick();
    void Language_OnClick();
    void Terms_OnClick();
    void MoreGames_OnClick();
    void Support_OnClick();
    void CustomGUI_OnDebugGUI();

    // Template values
    Ref<CorvaneSettingsButtons> corvaneSettingsButtonScript;
    Ref<GUIButton> soundButton, musicButton;
    std::vector<Ref<FlatUIItem>> buttonResumes, buttonsBank;
    std::vector<Ref<FlatTextMesh>> labelsCoins, labelsGems;
    Ref<SceneObject> dancerPlace, notes;

    Ref<SkeletonAnimation> dancer;

    REFLECT(SettingsScreen, corvaneSettingsButtonScript, soundButton, musicButton, buttonResumes, buttonsBank,
            labelsCoins, labelsGems, dancerPlace, notes)
};
