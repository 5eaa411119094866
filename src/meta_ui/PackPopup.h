#pragma once

#include "engine/Routine.h"
#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;
class GUIReward;
class GUIRibbon;
class ShopItem;
class ShopItemCharacter;
class ShownFighter;

// A pack of several fighters, sometimes with coins, for one video.
class PackPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();
    static void Open(PopupType type, ShopItem* pack);

    void OnEnable() override;
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    void Init(ShopItem* pack);
    bool IsForced() const;
    void ShowTimeLeft(int32_t seconds);
    void BuyButton_OnClick();
    void ShopItem_OnItemPurchased(ShopItem* bought);
    Routine CheerAndHide();

    // Template values
    Ref<GUIRibbon> title;
    Ref<SceneObject> stage;
    std::vector<Ref<ShownFighter>> fighters; // the first in front
    Ref<GUIReward> coins;
    Ref<FlatTextMesh> timerLabel;
    Ref<GUIButton> buttonBuy;

    Ref<ShopItem> currentPack;
    std::vector<Ref<ShopItemCharacter>> characters;

    REFLECT(PackPopup, title, stage, fighters, coins, timerLabel, buttonBuy)
};
