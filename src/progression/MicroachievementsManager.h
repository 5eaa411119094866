#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

#include <deque>

class ShopItemCharacter;

ENUM(MicroachievementType, None, Win, Sniper, Hunter, Competitor, Headshot, Bullseye, Fatality, FirstWin, ShotSpee,
     TrickShot, SkillShot, ArrowToTheKnee, ImAPro, Domination, TryHard, Fruitslayer, GreatHunt, Unite, ComeBack,
     SeaRage, KingsAndGods, HeroesAndVillains, Music, Sport, Brutal, GirlsPower, GreatestWarriors, AppleHitPerfect,
     AppleHitUsual, TournamentWinEasy, TournamentWinMedium, TournamentWinHard, Brutality)

// A small goal, as the table describes it, or as it was reached.
struct MicroachievementInfo
{
    MicroachievementType type{};
    std::string name;
    int32_t coinsAward = 0, gemsAward = 0;
    int32_t priority = 0;
    bool isRepeating = false;                 // can be reached again and again, once in a match
    int32_t currentValue = 0;                 // the target that was reached
    std::vector<int32_t> targetValues;        // one for each level, rising; none: it has no levels
    std::string localisationName, localisationDescription; // keys of texts
    std::vector<std::string> iconSpriteName;  // one for each level
    bool isEveryTimeAchieved = false;         // a repeating one that counts any number of times in a match
    std::string achievementPostfix;           // of the game service's achievement; empty: it has none
    bool isRestoredAchievement = false;       // came with restored progress: neither shown nor paid again
    bool isPaid = false;                      // before it could be shown

    int32_t ReachedCount() const; // stored
    int32_t ReachedValue() const;
    void SetReachedCount(int32_t count);
    void SetReachedValue(int32_t value);
    bool IsSavedAchievement() const { return ReachedCount() > 0; }
    void SaveAchievement();

    int32_t AchievementLevel() const; // from 0
    std::string CurrentSpriteName() const;
    std::string AwardString() const;                               // "+80": what is paid
    std::string LocalisationName(int32_t curAchievementLevel = 0) const; // with its level, from 1; 0: the reached one

    REFLECT(MicroachievementInfo, type, name, coinsAward, gemsAward, priority, isRepeating, currentValue, targetValues,
            localisationName, localisationDescription, iconSpriteName, isEveryTimeAchieved, achievementPostfix,
            isRestoredAchievement, isPaid)
};

// Hears of everything that might reach a small goal. What was reached waits in a queue for a screen to show it, which
// pays its award.
class MicroachievementsManager : public SingletonComponent<MicroachievementsManager>
{
public:
    using Queue = std::deque<MicroachievementInfo>;
    static inline Event<const Queue&> OnReachedAchievement;

    void OnCreate() override;
    void OnEnable() override;

    // Nothing counts in matches between people, nor in the computer's turn. Restored: who came back with saved
    // progress.
    void CheckLevelAchievementReaching(MicroachievementType type, int32_t value, ShopItemCharacter* restored);
    void CheckPackAchievementsReaching(ShopItemCharacter* restored);
    void ResetReachedLevelAchievements() { reachedLevelAchievements.clear(); } // a match begins

    const std::vector<MicroachievementInfo>& Achievements() const { return achievements; }
    MicroachievementInfo InfoByType(MicroachievementType type) const; // type None if there is none

    // What waits to be shown. Restored ones are passed over.
    const MicroachievementInfo* NextAchievement();
    void PayNextAchievement(); // coins and gems in one step; it leaves the queue
    void PayAll(); // at once; they are still shown
    int32_t CoinsFromAchievementsQueue() const;

private:
    void ReachAchievement(MicroachievementInfo info);
    void StoreQueue(); // what is in it was earned: a crash may not take it
    bool CountsAgainInMatch(const MicroachievementInfo& info);
    void CustomGUI_OnDebugGUI();

    std::vector<MicroachievementInfo> achievements;
    std::vector<MicroachievementInfo> reachedLevelAchievements; // in the present match
    Queue queueAhievements;

    REFLECT_IN_SOURCE(MicroachievementsManager)
};
