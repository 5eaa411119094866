#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "render/EffectType.h"

class FlatTextMesh;
class GUIButton;
class InterfaceParts;
class Transform;

// The player's coins and gems in a screen's upper right corner. New ones count up with a sparkle.
class GUIBalance : public Component
{
public:
    // With a button they lead to the bank, which a plus says; it is for both.
    static GUIBalance* AddTo(InterfaceParts& ui, bool leadsToBank = false);

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    // Money that has just been paid flies from its heap to the balance on the screen, or from there to what was bought.
    static void Collect(bool areGems, const Component* heap);
    static void Spend(bool areGems, const Component* bought);

    // Template values; the buttons may be none
    Ref<GUIButton> coinsButton, gemsButton;

private:
    struct Count
    {
        Ref<FlatTextMesh> label;
        int32_t from = 0, to = 0;
        float time = 0; // seconds since it began to change; below 0, it waits for what flies to it

        void Show(int32_t amount);
        void ChangeTo(int32_t amount);
        void Advance(float seconds, EffectType sparkle);
        void Raise(); // above a popup, which would hide what comes of the money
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
    static GUIBalance* OnScreen(); // or none
    void StatisticsManager_OnCoinsChanged(int32_t amount) { coins.ChangeTo(amount); }
    void StatisticsManager_OnGemsChanged(int32_t amount) { gems.ChangeTo(amount); }

    Count coins, gems;

    REFLECT(GUIBalance, coinsButton, gemsButton, coins, gems)
};
