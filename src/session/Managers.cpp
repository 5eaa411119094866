#include "session/Managers.h"

#include "core/LocalisationManager.h"
#include "core/Scheduler.h"
#include "duel/LevelsManager.h"
#include "duel/LocationsManager.h"
#include "online/GameCenterManager.h"
#include "online/InviteManager.h"
#include "online/MultiplayerManager.h"
#include "online/SubscribeManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/NotifyManager.h"
#include "platform/RemoteManager.h"
#include "progression/GiftManager.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ProposalManager.h"
#include "progression/RouletteManager.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"
#include "render/EffectsManager.h"
#include "render/FlatUIManager.h"
#include "render/ResourceManager.h"
#include "screens/TutorialManager.h"
#include "session/GameManager.h"
#include "sound/AudioManager.h"
#include "ui/GUIOrientationManger.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

REFLECT_FIELDS(Managers)

#define DEFINE_ACCESSOR(Manager)                                                                                       \
    Manager* Managers::Cached##Manager() { return Manager::Instance(); }
FOR_EACH_MANAGER(DEFINE_ACCESSOR)

GUIOrientationManger* Managers::CachedGUIOrientationManager() { return GUIOrientationManger::Instance(); }
