#pragma once

#include "platform/plugins/NxPromoFetcher.h"
#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;
class GUIRibbon;

// Gives coins and gems for opening a post about the game, which the player may like or comment on.
class PromoFetcherPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void CloseButton_OnClick() override;

private:
    void FetcherButton_OnClick();

    // Template values
    Ref<GUIRibbon> fetcherHeader;
    Ref<FlatTextMesh> fetcherTopLabel, fetcherBottomLabel, coinsLabel, gemsLabel;
    Ref<GUIButton> fetcherButton;
    int32_t coinsReward = 500, gemsReward = 5;

    NxPromoFetcherUnit promotion;

    REFLECT(PromoFetcherPopup, fetcherHeader, fetcherTopLabel, fetcherBottomLabel, coinsLabel, gemsLabel, fetcherButton,
            coinsReward, gemsReward)
};
