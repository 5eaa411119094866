#include "duel/LevelAdvertising.h"

#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/Template.h"
#include "fighters/Character.h"
#include "platform/JSWrapper.h"
#include "platform/native_ads/NativeADUGUI.h"

static bool HasBanner(const JSWrapper* store) { return store && store->Platform == ePlatforms::VELAAPK; }

void LevelAdvertising::OnCreate()
{
    JSWrapper* store = JSWrapper::inst();
    if (HasBanner(store))
        store->ShowBannerCall("banner");
    else if (!store->Game2Native("native").empty())
        PlaceBillboard();
}

void LevelAdvertising::OnDestroy()
{
    if (JSWrapper* store = JSWrapper::InstanceIfExist(); HasBanner(store))
        store->HideBannerCall();
}

void LevelAdvertising::PlaceBillboard()
{
    constexpr float distance = 370; // units behind the fighter
    const auto* level = Owner()->GetInParents<Level>();
    if (!level->CharacterFirst())
        return;
    const float x = level->CharacterFirst()->GetTransform()->Position().x - distance;
    SceneObject* billboard = InstantiateOnce(NativeADUGUI::MakeTemplate(), GetTransform());
    billboard->SetPosition(level->Location()->GetPositionOnFloor(x));
}
