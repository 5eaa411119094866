#include "duel/LevelVSHuman.h"

#include "core/GameType.h"
#include "duel/ArrowDragger.h"
#include "engine/SceneObject.h"
#include "progression/StatisticsManager.h"

static const LevelTemplate added(GameType::VSHuman, &LevelVSHuman::MakeTemplate);

SceneObject* LevelVSHuman::MakeTemplate()
{
    auto* level = SceneObject::CreateTemplate("Level")->Add<LevelVSHuman>();
    return MakeDuelTemplate(level, "LevelVSHuman", GameType::VSHuman);
}

void LevelVSHuman::EnableDragging() { arrowDragger->SetIsDraggingEnabled(true); }

void LevelVSHuman::RecordEnd(const Character*)
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->SetMatchesCountVSHuman(statistics->MatchesCountVSHuman() + 1);
}
