#include "duel/LevelsData.h"

#include "core/CustomDebug.h"
#include "duel/LevelFatalities.h"
#include "duel/LevelTournament.h"
#include "duel/LevelVSComputer.h"
#include "duel/LevelVSHuman.h"
#include "engine/Scene.h"
#include "engine/Template.h"

#include <stdexcept>

void LevelsData::Init()
{
    if (levels.empty())
        for (SceneObject* made : {LevelVSComputer::MakeTemplate(), LevelVSHuman::MakeTemplate(),
                                  LevelTournament::MakeTemplate(), LevelFatalities::MakeTemplate()})
            levels.push_back(made->Get<Level>());
    if (levelsMap.size() == levels.size())
        return;
    for (const Ref<Level>& level : levels)
        if (!levelsMap.emplace(level->GameType(), level).second)
            CustomDebug::LogError("Duplicate level type", level->Owner());
}

Level* LevelsData::GetLevel(GameType type)
{
    const auto found = levelsMap.find(type);
    if (found == levelsMap.end())
        throw std::runtime_error("Missing level with TYPE : " + std::string(EnumName(type)));
    return found->second;
}

Level* LevelsData::CreateLevel(GameType type) { return Instantiate(GetLevel(type)); }
