#pragma once

#include "engine/Component.h"

class FlatTextMesh;
class GUIButton;
class InterfaceParts;

// The player's coins and gems at the upper right of a screen. What comes in is counted up, with a sparkle.
class Balances : public Component
{
public:
    static Balances* AddTo(InterfaceParts& ui, GUIButton** coinsShop = nullptr, GUIButton** gemsShop = nullptr);

    void OnEnable() override;
    void OnFrame() override;

private:
    struct Balance
    {
        Ref<FlatTextMesh> label;
        int32_t amount = 0; // as it is
        float shown = 0;
        float speed = 0; // 1/s, until both are equal

        REFLECT(Balance, label)
    };
    static void Change(Balance& balance, int32_t amount, bool isCoins);
    static void Count(Balance& balance);
    void StatisticsManager_OnCoinsChanged(int32_t amount) { Change(coins, amount, true); }
    void StatisticsManager_OnGemsChanged(int32_t amount) { Change(gems, amount, false); }

    Balance coins, gems;

    REFLECT(Balances, coins, gems)
};
