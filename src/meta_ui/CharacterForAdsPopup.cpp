#include "meta_ui/CharacterForAdsPopup.h"

#include "core/CharacterNameType.h"
#include "core/LocalisationManager.h"
#include "engine/Clock.h"
#include "meta_ui/CharacterForAdsTimerPopup.h"
#include "platform/AdvertisingManager.h"
#include "platform/NotifyManager.h"
#include "progression/GiftManager.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::CharacterForAds, &CharacterForAdsPopup::MakeTemplate);
static const PopupSample ADDED(PopupType::CharacterForAds, "", [] {
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    CharacterForAdsPopup::Open(spawner->GetShopItemCharacter(CharacterNameType::Streamer));
});

SceneObject* CharacterForAdsPopup::MakeTemplate()
{
    InterfaceParts ui("CharacterForAdsPopup");
    auto* popup = ui.Add<CharacterForAdsPopup>();
    InterfaceParts question =
        popup->AddFighter(ui, {.panel = {221, 122, 695, 434}, .feet = {405, 495}, .askedAt = 719, .lowest = 488});
    InterfaceParts count = question.Panel({580, 264, 278, 113}, "inset");
    count.Picture({638, 318}, "ui/symbol-video", 1.2f);
    popup->videosCountLabel = count.Text({759, 339}, 57, "", {.width = 180, .color = Color::FromHex(0xffe27a)});
    popup->showAdsButton = question.Button(
        {580, 408, 278, 80}, {.text = "ui.button.watch", .colour = PartColour::Amber, .icon = "ui/symbol-video"});
    return ui.Object();
}

void CharacterForAdsPopup::Open(ShopItemCharacter* character)
{
    if (auto* popup = GUIPopupManager::Instance()->Show<CharacterForAdsPopup>(PopupType::CharacterForAds, true))
        popup->SetCharacter(character);
}

void CharacterForAdsPopup::OnEnable()
{
    FighterPopup::OnEnable();
    ListenWhileEnabled(showAdsButton->OnClick, &CharacterForAdsPopup::ShowAdsButton_OnClick);
    fighter->ShowBehind(EffectType::GUIPopupInvite);
}

static std::string NameOf(const ShopItemCharacter& character)
{
    return ObjectsSpawner::Instance()->GetCharacterLocalizedName(character.BaseNameType());
}

void CharacterForAdsPopup::SetCharacter(ShopItemCharacter* character)
{
    if (!character)
        return;
    ShowFighter(character);
    characterDescription->SetText(
        LocalisationManager::GetTextWith("ui.popup.character.by.ads.label", "%",
                                         std::to_string(character->LockedByAdsInfo().totalAdsCount)) +
        NameOf(*character));
    ShowCount();
}

void CharacterForAdsPopup::ShowCount()
{
    videosCountLabel->SetText(std::to_string(item->Videos().Count()) + "/" +
                              std::to_string(item->LockedByAdsInfo().totalAdsCount));
}

void CharacterForAdsPopup::OnFrame()
{
    constexpr float jumpTime = 0.3f, largest = 1.25f;
    FighterPopup::OnFrame();
    if (jump <= 0)
        return;
    jump = std::max(0.0f, jump - Clock::UnscaledDeltaTime() / jumpTime);
    const float scale = Lerp(1.0f, largest, jump);
    videosCountLabel->GetTransform()->SetLocalScale({scale, scale, 1});
}

void CharacterForAdsPopup::ShowAdsButton_OnClick()
{
    const LockedByAdsInfo& info = item->LockedByAdsInfo();
    VideoChain videos = item->Videos();
    if (videos.SecondsToWait() <= 0 && videos.IsFull(info.timeBetweenFirstAndLastChainItem))
    {
        videos.Wait(info.waitingTime);
        NotifyManager::Instance()->UpdateNotifications(static_cast<float>(info.waitingTime), NameOf(*item));
    }
    if (videos.SecondsToWait() > 0)
        TakeBreak();
    else
        AdvertisingManager::Instance()->ShowVideo([self = Ref(this), item = item](bool isEarned) {
            if (isEarned && item)
                VideoWatched(self, item);
        });
}

// The video counts even if the popup no longer exists.
void CharacterForAdsPopup::VideoWatched(Ref<CharacterForAdsPopup> self, ShopItemCharacter* character)
{
    VideoChain videos = character->Videos();
    videos.Add();
    if (self)
    {
        self->ShowCount();
        self->jump = 1;
    }
    if (videos.Count() < character->LockedByAdsInfo().totalAdsCount || character->Bought())
        return;

    character->OpenCharacter(true, true, true);
    NotifyManager* reminders = NotifyManager::Instance();
    reminders->SetIsAdsPopupNotificationEnabled(false);
    reminders->UpdateNotifications(0, "");

    auto celebrate = [character = Ref(character)](GUIControl*) {
        if (character)
            GiftManager::Instance()->ShowSpecialGiftCharacter(character);
    };
    if (self)
        self->Hide(std::move(celebrate));
    else
        celebrate(nullptr);
}

void CharacterForAdsPopup::TakeBreak()
{
    Hide([item = item](GUIControl*) {
        auto* pause = GUIPopupManager::Instance()->Show<CharacterForAdsTimerPopup>(PopupType::CharacterForAdsTimer);
        if (pause)
            pause->SetCharacter(item);
    });
}
