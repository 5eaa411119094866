#include "online/LevelMultiplayer.h"

#include "fighters/Character.h"
#include "online/MultiplayerManager.h"
#include "progression/StatisticsManager.h"
#include "session/Managers.h"
#include "ui/GUIPopupManager.h"

void LevelMultiplayer::Init(ObjectsSpawner* spawner, CameraController* camera)
{
    isMultiplayerSecondaryPlayer = !Managers::Instance()->CachedMultiplayerManager()->IsMainPlayer();
    Level::Init(spawner, camera);
}

Character* LevelMultiplayer::LocalPlayerCharacter() const
{
    return isMultiplayerSecondaryPlayer ? CharacterSecond() : CharacterFirst();
}

void LevelMultiplayer::RecordEnd(const Character* loser)
{
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    statistics->SetMatchesCountMultiplayer(statistics->MatchesCountMultiplayer() + 1);
    if (loser != LocalPlayerCharacter())
    {
        statistics->SetMatchesWinsMultiplayer(statistics->MatchesWinsMultiplayer() + 1);
        statistics->SetWinsCount(statistics->WinsCount() + 1);
    }
    Managers::Instance()->CachedGUIPopupManager()->HideActivePopup(true);
}
