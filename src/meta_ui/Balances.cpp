#include "meta_ui/Balances.h"

#include "engine/Clock.h"
#include "progression/StatisticsManager.h"
#include "render/FlatTextMesh.h"
#include "session/Managers.h"
#include "ui/InterfaceEffect.h"
#include "ui/InterfaceParts.h"

Balances* Balances::AddTo(InterfaceParts& ui, GUIButton** coinsShop, GUIButton** gemsShop)
{
    auto* balances = ui.Add<Balances>();
    balances->coins.label = ui.Coins(coinsShop);
    balances->gems.label = ui.Gems(gemsShop);
    return balances;
}

void Balances::OnEnable()
{
    ListenWhileEnabled(StatisticsManager::OnCoinsChanged, &Balances::StatisticsManager_OnCoinsChanged);
    ListenWhileEnabled(StatisticsManager::OnGemsChanged, &Balances::StatisticsManager_OnGemsChanged);
    const StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    for (const auto& [balance, amount] : {std::pair{&coins, statistics->Coins()}, {&gems, statistics->Gems()}})
    {
        balance->amount = amount;
        balance->shown = static_cast<float>(amount);
        balance->label->SetText(std::to_string(amount));
    }
}

void Balances::Change(Balance& balance, int32_t amount, bool isCoins)
{
    constexpr float countTime = 0.5f; // seconds
    if (amount > balance.amount)
        ShowInterfaceEffect(isCoins ? EffectType::GUIAchievementAddCoins : EffectType::GUIAddGems,
                            balance.label->GetTransform(), balance.label);
    balance.amount = amount;
    balance.speed = std::abs(static_cast<float>(amount) - balance.shown) / countTime;
}

void Balances::OnFrame()
{
    Count(coins);
    Count(gems);
}

void Balances::Count(Balance& balance)
{
    const auto target = static_cast<float>(balance.amount);
    if (balance.shown == target)
        return;
    const float step = balance.speed * Clock::UnscaledDeltaTime();
    balance.shown =
        balance.shown < target ? std::min(balance.shown + step, target) : std::max(balance.shown - step, target);
    const bool isThere = balance.shown == target;
    balance.label->SetText(std::to_string(isThere ? balance.amount : static_cast<int32_t>(balance.shown)));
}
