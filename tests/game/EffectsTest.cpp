#include "EngineTest.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "render/AutoDestroyEffect.h"
#include "render/EffectsManager.h"
#include "render/EffectsTable.h"

namespace
{
class Effects : public EngineTest
{
};
} // namespace

TEST_F(Effects, EveryTypeShowsSomethingAndEndsUnlessItIsLooped)
{
    const int64_t errors = Log::ErrorCount();
    for (const auto& [name, number] : EnumInfoOf(static_cast<EffectType*>(nullptr)).values)
    {
        if (number == 0)
            continue;
        const Ref effect = Instantiate(EffectsManager::Instance()->EffectPrefabByType(static_cast<EffectType>(number)));
        const auto parts = effect->GetAllInChildren<EffectPart>();
        const bool isLooped =
            std::any_of(parts.begin(), parts.end(), [](const EffectPart* part) { return part->isLooped; });

        size_t most = 0;
        for (int step = 0; step < 300 && effect; step++)
        {
            Run(Clock::fixedStep);
            size_t shown = 0;
            for (const EffectPart* part : effect ? effect->GetAllInChildren<EffectPart>() : std::vector<EffectPart*>())
                shown += part->Count();
            most = std::max(most, shown);
        }
        EXPECT_GT(most, 0u) << name;
        EXPECT_EQ(effect != nullptr, isLooped) << name;
        if (effect)
            effect->Destroy();
    }
    EXPECT_EQ(Log::ErrorCount(), errors) << "pictures are missing";
}

TEST_F(Effects, AMissingTypeIsLoggedEachTimeAndTheFirstOfATypeCounts)
{
    EffectsManager* manager = EffectsManager::Instance();
    manager->availableEffects = {{EffectType::GUIResultWin, AssetLink("effects/Sparks")},
                                 {EffectType::GUIResultWin, AssetLink("effects/Explosion")}};
    EXPECT_EQ(manager->EffectPrefabByType(EffectType::GUIResultWin), EffectsTable::Find("Sparks"));

    const int64_t errors = Log::ErrorCount();
    SceneObject* first = manager->EffectPrefabByType(EffectType::WeaponCatDeath);
    SceneObject* second = manager->EffectPrefabByType(EffectType::WeaponCatDeath);
    EXPECT_NE(first, second);
    EXPECT_EQ(second->Name(), "FakeEffect");
    EXPECT_EQ(Log::ErrorCount(), errors + 2);
}

TEST_F(Effects, AForcedLifetimeCountsGameTimeOnly)
{
    const Ref<AutoDestroyEffect> effect = SceneObject::Create("Effect")->Add<AutoDestroyEffect>();
    effect->forcedRemoveTime = 2;
    effect->OnCreateFromPool();
    Run(1);
    effect->SetIsPaused(true);
    Run(3);
    effect->SetIsPaused(false);
    Clock::SetTimeScale(0);
    Run(3);
    Clock::SetTimeScale(1);
    Run(0.9f);
    EXPECT_TRUE(effect);
    Run(0.2f);
    EXPECT_FALSE(effect);
}

// Frames may be long or short: what a weapon leaves on its way stands evenly.
TEST_F(Effects, ATrailsDotsStandEvenly)
{
    for (const int frames : {2, 7, 40})
    {
        auto* trail = SceneObject::Create("Trail")->Add<ParticleSystem>();
        trail->spacing = 50;
        trail->lifetime = {10, 10};
        trail->isLooped = true;
        trail->Play();
        for (int frame = 0; frame < frames; frame++)
        {
            trail->GetTransform()->SetPosition(
                {1010.0f * static_cast<float>(frame + 1) / static_cast<float>(frames), 0, 0});
            trail->Simulate(0.02f, false, false);
        }
        EXPECT_EQ(trail->Count(), 20u) << frames << " frames";
        EXPECT_NEAR(trail->LocalBounds().Size().x, 950, 3) << frames << " frames";
        trail->Owner()->Destroy();
    }
}
