#pragma once

#include "engine/Component.h"

enum class GameType : int32_t;
class Level;

// One level template for each mode.
class LevelsData : public Component
{
public:
    void Init();
    Level* GetLevel(GameType type); // the template; throws for a mode without one
    Level* CreateLevel(GameType type);

private:
    std::vector<Ref<Level>> levels; // templates
    std::map<GameType, Ref<Level>> levelsMap;

    REFLECT(LevelsData, levels)
};
