#pragma once

#include "platform/telemetry/KestromIds.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopup.h"

class FlatTextMesh;
class InterfaceParts;
class ProgressBar;

// A way to go on where a match would take something from its player: for a video, or for gems while there is no video.
// Whatever closes it before it was accepted has declined: its red button, the back key, the end of its bar.
class MatchOfferPopup : public GUIPopup
{
public:
    void OnEnable() override;
    using GUIPopup::Hide;
    using GUIPopup::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void CloseButton_OnClick() override;

protected:
    struct Look
    {
        std::string title, text; // the latter may hold the number of what is offered
        std::string pricePrefix; // "For"
        std::string_view emblem;
        PartColour colour;
    };
    static constexpr Vector2 emblemMiddle{568, 307};
    InterfaceParts AddParts(InterfaceParts& ui, const Look& look); // what it returns takes more pictures

    virtual int32_t OfferedAmount() const { return 0; }
    virtual int32_t PriceInGems() const = 0;
    virtual void Grant() = 0;
    virtual void Decline() {}
    virtual void Withdraw() = 0; // it isn't made again in this match
    virtual const KestromIds::AdReward* VideoReward() const { return nullptr; } // as telemetry calls it

private:
    void GUIPopupManager_OnOverlayedPopupHide();
    void Button_OnDown();
    bool IsTapped(const GUIButton* button) const; // on purpose
    void Panel_OnClick();
    void ButtonFree_OnClick();
    void ButtonGems_OnClick();
    void MiniBankPopup_OnBankItemPurchsed(bool areGems);
    bool PayWithGems(); // false: there are too few
    void VideoEnded(bool isWatched);
    void Accept();

    // Template values
    Ref<GUIButton> buttonTouch; // the whole panel
    Ref<GUIButton> buttonFree, buttonGems;
    Ref<FlatTextMesh> description;
    Ref<ProgressBar> progressBar;
    std::string text, pricePrefix;

    bool isGemsAvailable = false; // which button it has this time
    int32_t currentPriceGems = 0;
    bool isWaitingForVideo = false;
    bool isAnswered = false;
    double shownAt = 0; // unscaled seconds
    bool isTouchTooEarly = false; // the last one that came down

    REFLECT_IN_SOURCE(MatchOfferPopup)
};
