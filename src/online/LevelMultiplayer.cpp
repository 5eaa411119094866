#include "online/LevelMultiplayer.h"

#include "fighters/Character.h"
#include "online/MultiplayerManager.h"
#include "progression/StatisticsManager.h"
#include "ui/GUIPopupManager.h"

void LevelMultiplayer::Init(ObjectsSpawner* spawner, CameraController* camera)
{
    isMultiplayerSecondaryPlayer = !MultiplayerManager::Instance()->IsMainPlayer();
    Level::Init(spawner, camera);
}

Character* LevelMultiplayer::LocalPlayerCharacter() const
{
    return isMultiplayerSecondaryPlayer ? CharacterSecond() : CharacterFirst();
}

void LevelMultiplayer::RecordEnd(const Character* loser)
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->SetMatchesCountMultiplayer(statistics->MatchesCountMultiplayer() + 1);
    if (loser != LocalPlayerCharacter())
    {
        statistics->SetMatchesWinsMultiplayer(statistics->MatchesWinsMultiplayer() + 1);
        statistics->SetWinsCount(statistics->WinsCount() + 1);
    }
    GUIPopupManager::Instance()->HideActivePopup(true);
}
