#include "meta_ui/GUIBalance.h"

#include "engine/Clock.h"
#include "engine/Physics.h"
#include "meta_ui/FlyingMoney.h"
#include "meta_ui/FreeGemsBadge.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopupManager.h"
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
    coins.Show(StatisticsManager::Instance()->Coins());
    gems.Show(StatisticsManager::Instance()->Gems());
}

void GUIBalance::OnFrame()
{
    coins.Advance(Clock::UnscaledDeltaTime(), EffectType::GUIAchievementAddCoins);
    gems.Advance(Clock::UnscaledDeltaTime(), EffectType::GUIAddGems);
}

void GUIBalance::OnDisable()
{
    coins.Lower();
    gems.Lower();
}

void GUIBalance::Count::Raise()
{
    constexpr int32_t inFront = 9000; // of popups, but behind FlyingMoney's pieces
    if (!raised.empty() || !GUIPopupManager::Instance()->ActivePopup())
        return;
    for (Renderer* renderer : label->GetTransform()->Parent()->Object()->GetAllInChildren<Renderer>(true))
    {
        raised.push_back({renderer, renderer->sortingLayer, renderer->sortingOrder});
        renderer->sortingLayer = SortingLayer::Overlayer;
        renderer->sortingOrder += inFront;
    }
    SetIsTouchable(false); // its button would open the bank behind the popup
}

void GUIBalance::Count::Lower()
{
    for (const auto& [renderer, layer, order] : raised)
        if (renderer)
        {
            renderer->sortingLayer = layer;
            renderer->sortingOrder = order;
        }
    raised.clear();
    SetIsTouchable(true);
}

void GUIBalance::Count::SetIsTouchable(bool value)
{
    if (const auto* button = label ? label->Owner()->GetInParents<GUIButton>() : nullptr)
        button->Owner()->Get<Collider>()->SetEnabled(value);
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
    Raise();
}

void GUIBalance::Count::Advance(float seconds, EffectType sparkle)
{
    constexpr float toBeRead = 0.6f; // seconds for which the new amount stays in front of the popup
    const bool isCounting = time > 0;
    if (from != to || !raised.empty())
        time += seconds;
    if (from == to)
    {
        if (time >= countingTime + toBeRead)
            Lower();
        return;
    }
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

// ---- Flying coins and gems ----

GUIBalance* GUIBalance::OnScreen()
{
    const GUIScreen* screen = GUIScreenManager::Instance()->CurrentActiveScreen();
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
    constexpr float startled = 0.07f; // a bought fighter swells less than the counters' small icons
    if (const GUIBalance* balance = OnScreen())
        FlyingMoney::Send(areGems, (areGems ? balance->gems : balance->coins).Icon(), bought->GetTransform(), startled);
}
