#include "meta_ui/GemsInvitePopup.h"

#include "core/LocalisationManager.h"
#include "online/InviteManager.h"
#include "online/SubscribeManager.h"
#include "progression/GiftManager.h"
#include "render/FlatTextMesh.h"
#include "session/Managers.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate added(PopupType::GemsInvite, &GemsInvitePopup::MakeTemplate);

static const GiftInviteGems& Gift() { return Managers::Instance()->CachedGiftManager()->GiftInviteGems(); }

SceneObject* GemsInvitePopup::MakeTemplate()
{
    InterfaceParts ui("GemsInvitePopup");
    auto* popup = ui.Add<GemsInvitePopup>();
    InterfaceParts panel = ui.Notice("ui.popup.menu.invite.gems.header", "", "");
    panel.Picture({528, 246}, "treasure/gems-3", 0.9f);
    popup->rewardValueLabel = panel.Text({644, 259}, 50, "0", {.color = Color::FromHex(0xffe27a)});
    popup->invitedFriendsCountLabel = panel.Text({568, 333}, 21, "", {.width = 450, .isPlain = true});
    popup->sendButton = panel.Button(InterfaceParts::noticeMiddle, {.text = "ui.button.invite",
                                                                    .colour = PartColour::Green,
                                                                    .icon = "ui/symbol-invite",
                                                                    .textSize = InterfaceParts::noticeTextSize});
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
    ShowCount();
}

void GemsInvitePopup::ShowCount()
{
    constexpr std::string_view place = "%tag_number%";
    std::string text = LocalisationManager::GetTextByKey(isSubscriptionPopup ? "ui.popup.menu.subscribe.header"
                                                                             : "ui.popup.menu.invite.label.bottom");
    if (const size_t at = text.find(place); at != std::string::npos)
        text.replace(at, place.size(),
                     std::to_string(InviteManager::Instance()->GemsInvitesCount()) + "/" +
                         std::to_string(Gift().invitesNeededCount));
    invitedFriendsCountLabel->SetText(text);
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
