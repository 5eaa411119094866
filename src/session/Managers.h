#pragma once

#include "core/SingletonComponent.h"

#define FOR_EACH_MANAGER(M)                                                                                            \
    M(GameManager)                                                                                                     \
    M(LevelsManager)                                                                                                   \
    M(EffectsManager)                                                                                                  \
    M(ProposalManager)                                                                                                 \
    M(StatisticsManager)                                                                                               \
    M(RouletteManager)                                                                                                 \
    M(TournamentManager)                                                                                               \
    M(TutorialManager)                                                                                                 \
    M(MicroachievementsManager)                                                                                        \
    M(GUIScreenManager)                                                                                                \
    M(GUIPopupManager)                                                                                                 \
    M(ShopManager)                                                                                                     \
    M(FlatUIManager)                                                                                                   \
    M(Scheduler)                                                                                                       \
    M(LocalisationManager)                                                                                             \
    M(NotifyManager)                                                                                                   \
    M(AdvertisingManager)                                                                                              \
    M(MultiplayerManager)                                                                                              \
    M(GiftManager)                                                                                                     \
    M(AudioManager)                                                                                                    \
    M(GameCenterManager)                                                                                               \
    M(InviteManager)                                                                                                   \
    M(SubscribeManager)                                                                                                \
    M(ResourceManager)                                                                                                 \
    M(LocationsManager)                                                                                                \
    M(RemoteManager)

#define DECLARE_MANAGER(Manager) class Manager;
FOR_EACH_MANAGER(DECLARE_MANAGER)
#undef DECLARE_MANAGER
class GUIOrientationManger;

// One object from which many managers can be reached. Unused: the game calls each manager's own Instance().
class Managers : public SingletonComponent<Managers>
{
public:
#define DECLARE_ACCESSOR(Manager) Manager* Cached##Manager();
    FOR_EACH_MANAGER(DECLARE_ACCESSOR)
#undef DECLARE_ACCESSOR
    GUIOrientationManger* CachedGUIOrientationManager();

private:
    REFLECT_IN_SOURCE(Managers)
};
