#include "meta_ui/GUIBalance.h"

#include "engine/Clock.h"
#include "meta_ui/FlyingMoney.h"
#include "meta_ui/FreeGemsBadge.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/Managers.h"
#include "ui/GUIScreen.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceEffect.h"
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
    if (leadsToBank)
        FreeGemsBadge::AddTo(ui);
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
    coins.Advance(Clock::UnscaledDeltaTime(), EffectType::GUIAchievementAddCoins);
    gems.Advance(Clock::UnscaledDeltaTime(), EffectType::GUIAddGems);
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

void GUIBalance::Count::Advance(float seconds, EffectType sparkle)
{
    if (from == to)
        return;
    const bool isCounting = time > 0;
    time += seconds;
    if (time <= 0)
        return;
    if (!isCounting && to > from)
        ShowInterfaceEffect(sparkle, label->GetTransform(), label);
    const float share = std::min(time / countingTime, 1.0f);
    label->SetText(std::to_string(from + std::lround(share * static_cast<float>(to - from))));
    if (share == 1)
        from = to;
}

Transform* GUIBalance::Count::Icon() const
{
    return label->GetTransform()->Parent()->Object()->GetInChildren<FlatSprite>()->GetTransform();
}

// ---- What flies ----

GUIBalance* GUIBalance::OnScreen()
{
    const GUIScreen* screen = Managers::Instance()->CachedGUIScreenManager()->CurrentActiveScreen();
    return screen ? screen->Owner()->GetInChildren<GUIBalance>() : nullptr;
}

void GUIBalance::Collect(bool areGems, const Component* heap)
{
    GUIBalance* balance = OnScreen();
    if (!balance)
        return;
    Count& count = areGems ? balance->gems : balance->coins;
    count.time = -FlyingMoney::flightTime;
    FlyingMoney::Send(areGems, heap->GetTransform(), count.Icon());
}

void GUIBalance::Spend(bool areGems, const Component* bought)
{
    constexpr float startled = 0.07f; // whoever is bought jumps less than the counters' small icons
    if (const GUIBalance* balance = OnScreen())
        FlyingMoney::Send(areGems, (areGems ? balance->gems : balance->coins).Icon(), bought->GetTransform(), startled);
}
