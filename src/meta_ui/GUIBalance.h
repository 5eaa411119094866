#pragma once

#include "engine/Component.h"

class FlatTextMesh;
class GUIButton;
class InterfaceParts;

// The player's coins and gems in a screen's upper right corner. New ones count up with a sparkle.
class GUIBalance : public Component
{
public:
    // With a button they lead to the bank, which a plus says; it is for both.
    static GUIBalance* AddTo(InterfaceParts& ui, bool leadsToBank = false);

    void OnEnable() override;
    void OnFrame() override;

    // Template values; the buttons may be none
    Ref<GUIButton> coinsButton, gemsButton;

private:
    struct Count
    {
        Ref<FlatTextMesh> label;
        int32_t from = 0, to = 0;
        float time = 0; // seconds since it began to change

        void Show(int32_t amount);
        void ChangeTo(int32_t amount);
        void Advance(float seconds);

        REFLECT(Count, label)
    };
    void StatisticsManager_OnCoinsChanged(int32_t amount);
    void StatisticsManager_OnGemsChanged(int32_t amount);

    Count coins, gems;

    REFLECT(GUIBalance, coinsButton, gemsButton, coins, gems)
};
