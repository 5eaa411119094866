#include "duel/LevelsData.h"

#include "core/CustomDebug.h"
#include "core/GameType.h"
#include "duel/Level.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"

#include <stdexcept>

void LevelsData::Init()
{
    if (levels.empty())
        for (const GameType type : LevelTemplate::Keys())
            levels.push_back(LevelTemplate::Make(type)->Get<Level>());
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
