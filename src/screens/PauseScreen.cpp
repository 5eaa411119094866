#include "screens/PauseScreen.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "session/GameManager.h"
#include "session/Managers.h"
#include "sound/AudioManager.h"
#include "sound/SoundsManager.h"
#include "ui/GUIScreenManager.h"

static const ScreenTemplate added(GUIScreenType::Pause, &PauseScreen::MakeTemplate);

SceneObject* PauseScreen::MakeTemplate()
{
    SceneObject* screen = SceneObject::CreateTemplate("PauseScreen");
    screen->Add<PauseScreen>();
    return screen;
}

static void SetThemeVolumes(float result, float main)
{
    if (Level* level = Managers::Instance()->CachedLevelsManager()->CurrentLevel())
    {
        level->SetVolumeForSound("theme_result_screen", result);
        level->SetVolumeForSound("theme_main", main);
    }
}

void PauseScreen::OnEnable()
{
    NoticeScreen::OnEnable();
    AudioManager::PlayAudioWithKey("pause_menu_appear");
    inGameCategoryVolume = SoundsManager::Instance()->GetCategoryVolume("InGame");
    SoundsManager::Instance()->SetCategoryVolume("InGame", 0);
    SetThemeVolumes(1, 0);
}

void PauseScreen::OnDisable()
{
    SoundsManager* sounds = SoundsManager::InstanceIfExist();
    if (!sounds)
        return;
    sounds->SetCategoryVolume("InGame", inGameCategoryVolume);
    SetThemeVolumes(0, 1);
}

void PauseScreen::Dismiss()
{
    Managers::Instance()->CachedGUIScreenManager()->ShowPreviousScreen();
    Managers::Instance()->CachedGameManager()->SetIsGamePaused(false);
}
