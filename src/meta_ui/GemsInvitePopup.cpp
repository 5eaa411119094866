#include "meta_ui/GemsInvitePopup.h"

#include "core/Constants.h"
#include "core/LocalisationManager.h"
#include "online/InviteManager.h"
#include "online/SubscribeManager.h"
#include "progression/GiftManager.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::GemsInvite, &GemsInvitePopup::MakeTemplate);

static const GiftInviteGems& Gift() { return GiftManager::Instance()->GiftInviteGems(); }

SceneObject* GemsInvitePopup::MakeTemplate()
{
    InterfaceParts ui("GemsInvitePopup");
    auto* popup = ui.Add<GemsInvitePopup>();
    InterfaceParts panel = ui.PopupPanel({316, 128, 504, 382}, "ui.popup.menu.invite.gems.header");
    panel.Picture({540, 284}, "treasure/gems-3", 0.9f);
    popup->rewardValueLabel = panel.Text({632, 259}, 50, "0", {.color = Color::FromHex(0xffe27a)});
    popup->invitedFriendsCountLabel = panel.Text({568, 333}, 21, "", {.width = 450, .isPlain = true});
    popup->sendButton =
        panel.NoticeButton(InterfaceParts::noticeMiddle, "ui.button.invite", PartColour::Green, "ui/symbol-invite");
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void GemsInvitePopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(sendButton->OnClick, &GemsInvitePopup::Send);
    ListenWhileEnabled(GiftManager::OnGiftGemsOpen, &GemsInvitePopup::GiftManager_OnGiftGemsOpen);
    Init(false, Gift().gemsCount);
}

void GemsInvitePopup::Init(bool isSubscription, int32_t rewardValue)
{
    isSubscriptionPopup = isSubscription;
    rewardValueLabel->SetText(std::to_string(rewardValue));
    sendButton->SetText(isSubscription ? "ui.button.follow" : "ui.button.invite");
    sendButton->SetIcon(isSubscription ? "ui/symbol-heart" : "ui/symbol-invite");
    ShowCount();
}

void GemsInvitePopup::ShowCount()
{
    invitedFriendsCountLabel->SetText(
        isSubscriptionPopup
            ? "ui.popup.menu.subscribe.header"
            : LocalisationManager::GetTextWith("ui.popup.menu.invite.label.bottom", Constants::LocalizationTags::NUMBER,
                                               std::to_string(InviteManager::Instance()->GemsInvitesCount()) + "/" +
                                                   std::to_string(Gift().invitesNeededCount)));
}

void GemsInvitePopup::Send()
{
    if (isSubscriptionPopup)
    {
        SubscribeManager::Instance()->SubscribeForGem();
        Hide();
        return;
    }
    InviteManager::Instance()->InviteForGems([self = Ref(this)](bool) {
        if (self)
            self->ShowCount();
    });
}
