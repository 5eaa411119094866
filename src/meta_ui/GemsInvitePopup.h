#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;

// Offers gems for inviting friends, or for following the game's page.
class GemsInvitePopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void Init(bool isSubscription, int32_t rewardValue); // false: for invitations

private:
    void Send();
    void ShowCount();
    void GiftManager_OnGiftGemsOpen() { Hide(); }

    // Template values
    Ref<GUIButton> sendButton;
    Ref<FlatTextMesh> invitedFriendsCountLabel, rewardValueLabel;

    bool isSubscriptionPopup = false;

    REFLECT(GemsInvitePopup, sendButton, invitedFriendsCountLabel, rewardValueLabel)
};
