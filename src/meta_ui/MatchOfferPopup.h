#pragma once

#include "platform/telemetry/KestromIds.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopup.h"

class FlatTextMesh;
class InterfaceParts;
class ProgressBar;

// An offer during a match, such as more time or another life. It costs a video, or gems if no video is available. It is
// declined if the player closes it or its time runs out.
class MatchOfferPopup : public GUIPopup
{
public:
    void OnEnable() override;
    using GUIPopup::Hide;
    using GUIPopup::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void CloseButton_OnClick() override;
    void BackButtonPressed() override;
    bool CanBeTouched(const FlatUIItem* button) const override;

protected:
    struct Look
    {
        std::string title, text; // text keys; the text may contain the number OfferedAmount()
        std::string pricePrefix; // key of the text before the price in gems
        std::string_view emblem;
        PartColour colour;
    };
    static constexpr Vector2 emblemMiddle{568, 307};
    InterfaceParts AddParts(InterfaceParts& ui, const Look& look); // the caller can add pictures to the result

    virtual int32_t OfferedAmount() const { return 0; }
    virtual int32_t PriceInGems() const = 0;
    virtual void Grant() = 0;
    virtual void Decline() {}
    virtual void Withdraw() = 0; // prevents a later offer in this match
    virtual const KestromIds::AdReward* VideoReward() const { return nullptr; } // for telemetry; may be none

private:
    void GUIPopupManager_OnOverlayedPopupHide();
    void Panel_OnClick();
    void ButtonFree_OnClick();
    void ButtonGems_OnClick();
    void MiniBankPopup_OnBankItemPurchsed(bool areGems);
    bool PayWithGems(); // false: too few gems
    void VideoEnded(bool isWatched);
    void Accept();

    // Template values
    Ref<GUIButton> buttonTouch; // covers most of the panel
    Ref<GUIButton> buttonFree, buttonGems;
    Ref<FlatTextMesh> description;
    Ref<ProgressBar> progressBar;
    std::string text, pricePrefix;

    bool isGemsAvailable = false; // true: buttonGems is shown; false: buttonFree
    int32_t currentPriceGems = 0;
    bool isWaitingForVideo = false;
    bool isAnswered = false;

    REFLECT_IN_SOURCE(MatchOfferPopup)
};
