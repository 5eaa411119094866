#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "render/EffectType.h"

class FlatTextMesh;
class GUIButton;
class InterfaceParts;
class Transform;

// The player's coins and gems in a screen's upper right corner. When an amount changes, the number counts to the new
// one, and an increase also sparkles.
class GUIBalance : public Component
{
public:
    // `leadsToBank`: both counters are buttons with a plus. The screen must open the bank when they are clicked.
    static GUIBalance* AddTo(InterfaceParts& ui, bool leadsToBank = false);

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    // Call these after an amount has changed. Coins or gems fly from `heap` to the balance, or from there to `bought`.
    static void Collect(bool areGems, const Component* heap);
    static void Spend(bool areGems, const Component* bought);

    // Template values; the buttons may be none
    Ref<GUIButton> coinsButton, gemsButton;

private:
    struct Count
    {
        Ref<FlatTextMesh> label;
        int32_t from = 0, to = 0;
        float time = 0; // seconds since the amount changed; below 0 until the flying money has arrived

        void Show(int32_t amount);
        void ChangeTo(int32_t amount);
        void Advance(float seconds, EffectType sparkle);
        void Raise(); // draws the counter in front of an open popup, which would hide it
        void Lower();
        void SetIsTouchable(bool value);
        Transform* Icon() const;

        struct Raised
        {
            Ref<Renderer> renderer;
            SortingLayer layer;
            int32_t order;
        };
        std::vector<Raised> raised;

        REFLECT(Count, label)
    };
    static GUIBalance* OnScreen(); // the active screen's; may be none
    void StatisticsManager_OnCoinsChanged(int32_t amount) { coins.ChangeTo(amount); }
    void StatisticsManager_OnGemsChanged(int32_t amount) { gems.ChangeTo(amount); }

    Count coins, gems;

    REFLECT(GUIBalance, coinsButton, gemsButton, coins, gems)
};
