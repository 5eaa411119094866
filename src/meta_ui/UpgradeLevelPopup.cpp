#include "meta_ui/UpgradeLevelPopup.h"

#include "core/CharacterNameType.h"
#include "meta_ui/GUIBalance.h"
#include "meta_ui/GUICharacter.h"
#include "meta_ui/MiniBankPopup.h"
#include "meta_ui/ShownFighter.h"
#include "platform/telemetry/GameKestrom.h"
#include "progression/ShopItemCharacter.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopupManager.h"
#include "ui/IdleMotion.h"
#include "ui/InterfaceEffect.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::UpgradeLevel, &UpgradeLevelPopup::MakeTemplate);
static const PopupSample ADDED(PopupType::UpgradeLevel, "", [] {
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    UpgradeLevelPopup::Open(spawner->GetShopItemCharacter(CharacterNameType::RobinHood));
});

SceneObject* UpgradeLevelPopup::MakeTemplate()
{
    InterfaceParts ui("UpgradeLevelPopup");
    auto* popup = ui.Add<UpgradeLevelPopup>();
    InterfaceParts panel =
        ui.PopupPanel(ScreenPlace(177, 104, 782, 476).Tall(21, 235, 597, 665), "ui.popup.upgrade.header");
    InterfaceParts left = panel.Area(ScreenPlace(268, 180, 200, 261).Tall(65, 329, 200, 261), "Now");
    InterfaceParts right = panel.Area(ScreenPlace(657, 180, 200, 261).Tall(337, 329, 200, 261), "Next");
    popup->now.fighter = ShownFighter::AddTo(left, {368, 441}, 0.86f);
    popup->next.fighter = ShownFighter::AddTo(right, {757, 441}, 1.08f, PartColour::Amber);
    // The weapon icons are beside the fighters, or below them in an upright view.
    popup->now.weaponIcon =
        panel.Area(ScreenPlace(220, 353, 80, 80).Tall(115, 640, 100, 100)).Picture({260, 393}, "ui/halo", 0.92f);
    popup->next.weaponIcon =
        panel.Area(ScreenPlace(837, 347, 80, 80).Tall(387, 640, 100, 100)).Picture({877, 387}, "ui/halo", 1.1f);
    FlatSprite* arrow =
        panel.Area(ScreenPlace::Point(563, 295).Tall(291, 440, 0, 0)).Picture({563, 295}, "ui/level-arrow");
    arrow->Owner()->Add<IdleMotion>()->swayWidth = 5;
    constexpr ScreenPlace price = ScreenPlace(394, 492, 347, 76).Tall(112, 775, 416, 91);
    popup->upgradeButton =
        panel.Area(price).Button(price, {.text = "0", .colour = PartColour::Amber, .icon = "ui/gem"});
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void UpgradeLevelPopup::Open(ShopItemCharacter* upgraded)
{
    if (auto* popup = GUIPopupManager::Instance()->Show<UpgradeLevelPopup>(PopupType::UpgradeLevel, true))
        popup->Init(upgraded);
}

void UpgradeLevelPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(upgradeButton->OnClick, &UpgradeLevelPopup::UpgradeButton_OnClick);
    ListenWhileEnabled(StatisticsManager::OnGemsChanged, &UpgradeLevelPopup::ShowPrice);
    next.fighter->ShowBehind(EffectType::GUIUpgradeLevelLuminiscenceIdle);
    ShowOverNext(EffectType::GUIUpgradeLevelArrow);
}

void UpgradeLevelPopup::Init(ShopItemCharacter* upgraded)
{
    item = upgraded;
    if (!item || !item->IsUpgradeAvailable())
    {
        Hide();
        return;
    }
    const UpgradeInfo info = item->NextLevelCharacterUpgradeInfo();
    ShowLook(now, item->CurrentNameType());
    ShowLook(next, info.characterNameType);
    ShowPrice(StatisticsManager::Instance()->Gems());
}

void UpgradeLevelPopup::ShowPrice(int32_t gems)
{
    if (!item || !item->IsUpgradeAvailable())
        return;
    const int32_t price = item->NextLevelCharacterUpgradeInfo().priceGems;
    upgradeButton->ShowPrice(std::to_string(price), price <= gems);
}

void UpgradeLevelPopup::ShowLook(const Look& look, CharacterNameType type)
{
    look.fighter->Show(type);
    const GUICharacter* figure = ObjectsSpawner::Instance()->GetGUICharacter(type);
    if (figure)
        look.weaponIcon->SetSprite(figure->WeaponIconCollection(), figure->WeaponIconName());
}

void UpgradeLevelPopup::UpgradeButton_OnClick()
{
    const int32_t price = item->NextLevelCharacterUpgradeInfo().priceGems;
    const int32_t gems = StatisticsManager::Instance()->Gems();
    if (!item->BuyUpgrade())
    {
        MiniBankPopup::Open(price, false);
        return;
    }
    upgradeButton->Owner()->SetActive(false);
    OnUpgraded(item);
    GUIBalance::Spend(true, next.fighter);
    CheerAndHide();

    const std::string character = item->GetCharacterID();
    GameKestrom* reports = GameKestrom::Instance();
    reports->TrackCharacterAction(character, KestromIds::Action::UPGRADE, KestromIds::Origin::SOFT_PURCHASE, "");
    reports->TrackVirtualCurrencyPurchase(KestromIds::CurrencyName::GEMS, std::to_string(price), character,
                                          KestromIds::ProductFamily::CHARACTER_UPGRADE);
    reports->TrackCurrencyFlow(KestromIds::CurrencyMovement::SPENT, KestromIds::Context::UPGRADE_CHARACTER,
                               KestromIds::CurrencyName::GEMS, price, KestromIds::Placement::CHARACTER_SELECTION, gems);
}

void UpgradeLevelPopup::ShowOverNext(EffectType effect)
{
    constexpr Vector3 body{0, 130};
    ShowInterfaceEffect(effect, next.fighter->GetTransform(), next.weaponIcon)->SetLocalPosition(body);
}

Routine UpgradeLevelPopup::CheerAndHide()
{
    ShowOverNext(EffectType::GUIUpgradeLevelLuminiscence);
    now.fighter->Play("win");
    co_await next.fighter->Cheer(item->IsPremium());
    Hide();
}
