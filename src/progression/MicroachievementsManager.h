#pragma once

#include "core/SingletonComponent.h"

class ShopItemCharacter;

ENUM(MicroachievementType, None, Win, Sniper, Hunter, Competitor, Headshot, Bullseye, Fatality, FirstWin, ShotSpee,
     TrickShot, SkillShot, ArrowToTheKnee, ImAPro, Domination, TryHard, Fruitslayer, GreatHunt, Unite, ComeBack,
     SeaRage, KingsAndGods, HeroesAndVillains, Music, Sport, Brutal, GirlsPower, GreatestWarriors, AppleHitPerfect,
     AppleHitUsual, TournamentWinEasy, TournamentWinMedium, TournamentWinHard, Brutality)

// Hears of everything that might earn an achievement. There are none to earn yet.
class MicroachievementsManager : public SingletonComponent<MicroachievementsManager>
{
public:
    void CheckLevelAchievementReaching(MicroachievementType, int32_t /*value*/, ShopItemCharacter* /*restored*/) {}
    void ResetReachedLevelAchievements() {}
    int32_t CoinsFromAchievementsQueue() const { return 0; }

    REFLECT(MicroachievementsManager)
};
