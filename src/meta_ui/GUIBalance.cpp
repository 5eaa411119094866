#include "meta_ui/GUIBalance.h"

#include "engine/Clock.h"
#include "progression/StatisticsManager.h"
#include "render/EffectsManager.h"
#include "render/FlatTextMesh.h"
#include "session/Managers.h"
#include "ui/InterfaceParts.h"

#include <cmath>

constexpr float countingTime = 0.5f; // seconds

GUIBalance* GUIBalance::AddTo(InterfaceParts& ui, bool leadsToBank)
{
    auto* balance = ui.Add<GUIBalance>();
    GUIButton *coinsButton = nullptr, *gemsButton = nullptr;
    balance->coins.label = ui.Coins(leadsToBank ? &coinsButton : nullptr);
    balance->gems.label = ui.Gems(leadsToBank ? &gemsButton : nullptr);
    balance->coinsButton = coinsButton;
    balance->gemsButton = gemsButton;
    return balance;
}

void GUIBalance::OnEnable()
{
    ListenWhileEnabled(StatisticsManager::OnCoinsChanged, &GUIBalance::StatisticsManager_OnCoinsChanged);
    ListenWhileEnabled(StatisticsManager::OnGemsChanged, &GUIBalance::StatisticsManager_OnGemsChanged);
    coins.Show(Managers::Instance()->CachedStatisticsManager()->Coins());
    gems.Show(Managers::Instance()->CachedStatisticsManager()->Gems());
}

void GUIBalance::OnFrame()
{
    coins.Advance(Clock::UnscaledDeltaTime());
    gems.Advance(Clock::UnscaledDeltaTime());
}

void GUIBalance::Count::Show(int32_t amount)
{
    from = to = amount;
    label->SetText(std::to_string(amount));
}

void GUIBalance::Count::ChangeTo(int32_t amount)
{
    from = to;
    to = amount;
    time = 0;
}

void GUIBalance::Count::Advance(float seconds)
{
    if (from == to)
        return;
    time += seconds;
    const float share = std::min(time / countingTime, 1.0f);
    label->SetText(std::to_string(from + std::lround(share * static_cast<float>(to - from))));
    if (share == 1)
        from = to;
}

void GUIBalance::StatisticsManager_OnCoinsChanged(int32_t amount)
{
    if (amount > coins.to)
        Managers::Instance()->CachedEffectsManager()->Play(EffectType::GUIAchievementAddCoins,
                                                           coins.label->GetTransform());
    coins.ChangeTo(amount);
}

void GUIBalance::StatisticsManager_OnGemsChanged(int32_t amount)
{
    if (amount > gems.to)
        Managers::Instance()->CachedEffectsManager()->Play(EffectType::GUIAddGems, gems.label->GetTransform());
    gems.ChangeTo(amount);
}
