#include "fatalities/FatalitySpikySeed.h"

#include "core/Scheduler.h"
#include "duel/Level.h"
#include "engine/Template.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/SceneProp.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"
#include "weapons/WeaponGeneral.h"

static const NamedComponent<FatalitySpikySeed> ADDED;

void FatalitySpikySeed::ReadRow(TableRow& row)
{
    spikyTreeAnimation = SceneProp::Take(row, "spikyTreeAnimation");
    FatalityBase::ReadRow(row);
}

void FatalitySpikySeed::StartFatality(const CollisionInfo& infoCollision)
{
    if (!spikyTreeAnimation)
        return;
    FatalityBase::StartFatality(infoCollision);
    Scheduler::Instance()->CallMethodWithDelay(this, [this] { GrowTree(); }, treeAppearDelay);
    Victim()->SetAnimation(0, "finish_him", true);
    seed = ThrownWeapon(infoCollision);
}

std::string_view FatalitySpikySeed::AnimationName()
{
    switch (Victim()->CharacterType())
    {
    case CharacterType::Beefy: return GROW_UP_SKELETON_BEEFY;
    case CharacterType::Plumpy: return GROW_UP_SKELETON_PLUMPY;
    default: return GROW_UP_SKELETON;
    }
}

void FatalitySpikySeed::GrowTree()
{
    const Place place{Victim()->GetTransform()->Position(), {}};
    SceneProp* tree = Instantiate(spikyTreeAnimation.Get(), place, CurrentLevel()->GetTransform());
    spikyTree = tree->Actor();
    spikyTree->State().OnEvent += {this, &FatalitySpikySeed::SpikyTreeAnimation_State_Event};
    tree->Play(AnimationName());
    StartBloodEffects();
    HideBehindStar(seed);
}

void FatalitySpikySeed::SpikyTreeAnimation_State_Event(int32_t, const EventData* event)
{
    if (event->name != CHARACTER_BREAK_EVENT_NAME)
        return;
    CachedManager()->CharacterAnimation()->isVisible = false;
    AudioManager::PlayAudioWithKey("chest_jump_finish"); // the plant closes
    PlayLoop(EXPLOSION_SOUND);
    Shake(0.2f, 6);
}

Routine FatalitySpikySeed::StartBloodEffects()
{
    co_await Seconds(bloodEffectsDelay);
    if (FatalityEffect* effects = CachedEffect())
        effects->EmitBloodEffect(Victim()->CharacterType(), CurrentLevel()->GetTransform(),
                                 Victim()->HeadCollider()->GetTransform()->Position(), {});
}
