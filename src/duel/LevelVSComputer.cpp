#include "duel/LevelVSComputer.h"

#include "core/Scheduler.h"
#include "duel/ArrowDragger.h"
#include "engine/Scene.h"
#include "fighters/Character.h"
#include "session/GameManager.h"
#include "session/Managers.h"
#include "ui/GUIPopup.h"
#include "ui/GUIPopupManager.h"

constexpr float thinkingDelay = 1, aimingDelay = 1; // seconds: the player sees the computer aim

SceneObject* LevelVSComputer::MakeTemplate()
{
    auto* level = SceneObject::CreateTemplate("Level")->Add<LevelVSComputer>();
    return MakeDuelTemplate(level, "LevelVSComputer", GameType::VSComputer);
}

void LevelVSComputer::Init(ObjectsSpawner* spawner, CameraController* camera)
{
    Level::Init(spawner, camera);
    if (characterSecond)
        characterSecond->SetIsAI(true);
}

void LevelVSComputer::EnableDragging()
{
    if (activeCharacter == characterFirst)
        arrowDragger->SetIsDraggingEnabled(true);
    else
        Scheduler::Instance()->CallMethodWithDelay(this, [this] { EnemyShooting(); }, thinkingDelay);
}

void LevelVSComputer::EnemyShooting()
{
    if (isLevelFinished || !characterFirst)
        return;
    const bool isPlayerLosing = InactiveViveze()->HealthPercents() <= playerHealthPercentForLoseInEasyMatches;
    const ShootingInfo shot = activeCharacter->GetShootingInfo(isPlayerLosing, false);
    activeCharacter->SetCurrentAngleAndVelocity(shot, 1, true);
    Scheduler::Instance()->CallMethodWithDelay(this, [this] { ReleaseWeapon(); }, aimingDelay);
}

bool LevelVSComputer::ShowRevivePopup()
{
    GUIPopup* popup =
        Managers::Instance()->CachedGUIPopupManager()->ShowPopup(PopupType::Revieve, true, nullptr, false, false);
    if (!popup)
        return false;
    popup->OnPopupHide += {this, &LevelVSComputer::RevivePopup_OnPopupHide};
    return true;
}

void LevelVSComputer::RevivePopup_OnPopupHide(GUIPopup* popup)
{
    popup->OnPopupHide -= {this, &LevelVSComputer::RevivePopup_OnPopupHide};
    GameManager::Instance()->SetIsGamePaused(false);
    if (characterFirst->Health() <= 0)
        characterFirst->RestoreViveze();
}

void LevelVSComputer::ResetShotSettings()
{
    if (activeCharacter && activeCharacter->IsAI())
        activeCharacter->ResetHittingSettings(0);
}
