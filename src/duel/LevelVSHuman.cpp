#include "duel/LevelVSHuman.h"

#include "core/GameType.h"
#include "duel/ArrowDragger.h"
#include "duel/Mode.h"
#include "engine/SceneObject.h"
#include "platform/telemetry/KestromIds.h"
#include "progression/StatisticsManager.h"
#include "session/GameManager.h"
#include "ui/GUIButton.h"
#include "ui/GUIScreenManager.h"

static const LevelTemplate ADDED(GameType::VSHuman, &LevelVSHuman::MakeTemplate);
static const Mode::Adder ADDED(GameType::VSHuman, {.name = "human",
                                                   .opponent = Opponent::SecondPlayer,
                                                   .inStatistics = &KestromIds::GameMode::VS_FRIEND,
                                                   .place = 3,
                                                   .colour = PartColour::Violet,
                                                   .unlockBorder = &GameManager::VSHumanUnlockBorder,
                                                   .isNew = &GUIScreenManager::IsNeedPlayUnlockVSHumanModeEffect,
                                                   .isFamiliar = [](const StatisticsManager& player) {
                                                       return player.MatchesCountVSHuman() > 0;
                                                   }});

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
