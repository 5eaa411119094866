#include "screens/ShopScreen.h"

#include "meta_ui/GUIBalance.h"
#include "meta_ui/GUIShopSlot.h"
#include "progression/ShopItemGems.h"
#include "progression/ShopManager.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"

static const ScreenTemplate added(GUIScreenType::Shop, &ShopScreen::MakeTemplate);

static const std::vector<Ref<ShopItemGems>>& Items() { return ShopManager::Instance()->BankItems(); }

// Wide windows show the first item and the first coins; upright ones all, in two columns if they are many.
SceneObject* ShopScreen::MakeTemplate()
{
    InterfaceParts ui("ShopScreen");
    auto* screen = ui.Add<ShopScreen>();
    ui.Background();
    screen->backButton = ui.BackButton();
    ui.Title("ui.shop.header");
    GUIBalance::AddTo(ui);

    const bool isOneColumn = Items().size() <= 2;
    const size_t columns = isOneColumn ? 1 : 2;
    const Vector2 size = isOneColumn ? Vector2{382, 443} : Vector2{290, 336}; // in an upright window
    const float interval = size.y + (isOneColumn ? 28 : 16), top = 130, room = 1006;
    const auto rows = static_cast<float>((Items().size() + columns - 1) / columns);
    bool isCoinsPlaceTaken = false;
    for (size_t i = 0; i < Items().size(); i++)
    {
        const bool isOnRight = i > 0 && !isCoinsPlaceTaken && Items()[i]->As<ShopItemCoins>();
        isCoinsPlaceTaken |= isOnRight;
        const float column = isOneColumn  ? 129
                             : i % 2 == 0 ? 23
                                          : 326,
                    row = top + (room - rows * interval) / 2 + interval * static_cast<float>(i / columns);
        GUIShopSlot* slot = GUIShopSlot::AddTo(
            ui,
            ScreenPlace(isOnRight ? 591 : 163, 137, 382, 443).Holding(0.5f, 0.5f).Tall(column, row, size.x, size.y));
        slot->isOnlyInTallWindows = i > 0 && !isOnRight;
        screen->slots.push_back(slot);
    }
    return ui.Object();
}

void ShopScreen::OnEnable()
{
    ListenWhileEnabled(backButton->OnClick, &ShopScreen::BackButtonPressed);
    for (size_t i = 0; i < slots.size(); i++)
        slots[i]->Init(Items()[i]);
}

void ShopScreen::Arrange(Vector2 viewSize)
{
    for (const GUIShopSlot* slot : slots)
        slot->Owner()->SetActive(viewSize.y > viewSize.x || !slot->isOnlyInTallWindows);
}

void ShopScreen::BackButtonPressed()
{
    GUIScreenManager::Instance()->HideCurrentScreen(
        true,
        [](GUIControl*) {
            GUIScreenManager* screens = GUIScreenManager::Instance();
            screens->ShowScreen(screens->BeforeShopScreenType);
        },
        true);
}
