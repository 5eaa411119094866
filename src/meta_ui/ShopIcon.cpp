#include "meta_ui/ShopIcon.h"

#include "engine/Clock.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatBaseSprite.h"
#include "ui/InterfaceParts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

constexpr float chosenScale = 1.46f; // of the portrait and the ring around it
constexpr float chooseDuration = 0.4f;

ShopIcon* ShopIcon::AddModel(InterfaceParts& strip)
{
    InterfaceParts parts = strip.Group(ScreenPlace::Point(568, 570), "Head");
    auto* icon = parts.Add<ShopIcon>();
    const auto add = [&](std::string_view region, Vector2 place, float scale) {
        FlatSprite* picture = parts.Picture({568, 570}, region, scale);
        picture->GetTransform()->SetLocalPosition(place);
        picture->isRoundShiftDisabled = true;
        return picture;
    };
    icon->portrait = add("ui/choice-first", {}, chosenScale);
    icon->circle = add("ui/choice-first", {}, chosenScale);
    icon->crown = add("ui/symbol-crown", {-47, 47}, 0.8f);
    icon->price = add("ui/coin", {48, -46}, 1);
    icon->check = add("ui/done", {48, -46}, 0.62f);
    parts.Object()->SetActive(false);
    return icon;
}

// SetSprite() isn't used here, since it would keep the portrait's atlas loaded.
void ShopIcon::OnEnable() { portrait->SetPicture(InterfaceParts::AtlasOf(portraitName), portraitName); }
void ShopIcon::OnDisable()
{
    if (portrait) // none if the portrait is being destroyed too
        portrait->SetPicture("interface", "ui/choice-first");
}

// The picture that shows how the player can get the fighter, and its scale.
static std::pair<std::string_view, float> PriceMarkOf(const ShopItemCharacter& item)
{
    if (item.IsLockedByTimer() && !item.IsTimeEnded())
        return {"treasure/lock", 0.6f};
    if (!item.CanBuyInShop())
        return {"treasure/gift", 0.46f};
    return item.IsPremium() ? std::pair<std::string_view, float>{"treasure/chest-royal", 0.36f}
                            : std::pair<std::string_view, float>{"ui/coin", 0.72f};
}

void ShopIcon::Init(std::string newPortraitName, const ShopItemCharacter& item)
{
    portraitName = std::move(newPortraitName);
    crown->Owner()->SetActive(item.GetUpgradeInfo(1).upgradeLevel > 0);
    ShowAvailability(item);
}

// ---- Marks and colours ----

// Dulls the sprite's colours and tints them violet, for what the player doesn't have yet. `share` is from 0 to 1.
static void Sink(FlatSprite* sprite, float share)
{
    static const Material::InputId greyscale = Material::Id("_GrayscaleFactor");
    static const auto sunken = std::make_shared<Material>(Shader::Find("Flat/BlendVertexColorGrayscaleColorize"));
    static const Color disabled = Color::FromHex(0x5a0064);
    const float alpha = sprite->color.a;
    if (share <= 0)
    {
        sprite->material = nullptr;
        sprite->color = Color::White().WithAlpha(alpha);
        return;
    }
    if (!sprite->material)
    {
        sprite->material = std::make_shared<Material>(*sunken);
        sprite->color = disabled.WithAlpha(alpha);
    }
    sprite->material->Set(greyscale, share);
}

void ShopIcon::ShowAvailability(const ShopItemCharacter& item)
{
    isAvailable = item.Availible();
    isCrownWon = item.UpgradeLevel() > 0;
    const auto [mark, scale] = PriceMarkOf(item);
    price->SetSprite(InterfaceParts::AtlasOf(mark), mark);
    price->SetScale({scale, scale});
    check->Owner()->SetActive(isAvailable);
    price->Owner()->SetActive(!isAvailable);
    ShowColours();
}

// The head in the middle has all its colours, even if the player doesn't have the fighter yet.
void ShopIcon::ShowColours()
{
    Sink(portrait, isAvailable ? 0 : 1 - nearness);
    Sink(crown, isCrownWon ? 0 : 1);
}

void ShopIcon::SetScale(float scale)
{
    constexpr float farScale = 0.8f; // from this scale on, a head counts as near the middle
    const float newNearness = std::clamp((scale - farScale) / (1 - farScale), 0.0f, 1.0f);
    GetTransform()->SetLocalScale({scale, scale, 1});
    circle->GetTransform()->SetLocalScale({newNearness, newNearness, 1});
    if (newNearness == nearness)
        return;
    nearness = newNearness;
    ShowColours();
}

void ShopIcon::SetChoice(bool isSecondPlayer, bool isFirstPlayersToo)
{
    circle->SetSprite(!isSecondPlayer ? "ui/choice-first" : isFirstPlayersToo ? "ui/choice-both" : "ui/choice-second");
}

void ShopIcon::SetAlpha(float alpha)
{
    if (const bool isSeen = alpha > 0; isSeen != Owner()->IsActiveSelf())
        Owner()->SetActive(isSeen);
    for (FlatSprite* part : {portrait.Get(), circle.Get(), crown.Get(), price.Get(), check.Get()})
        part->color.a = alpha;
}

SceneObject* ShopIcon::AddPlayerMark(const std::string& number)
{
    const ScreenPlace corner = ScreenPlace::Point(40, 40);
    InterfaceParts mark = InterfaceParts(Owner()).Group(corner, "PlayerMark");
    mark.Badge(corner.wide.Centre(), number);
    return mark.Object();
}

Transform* ShopIcon::CheckTransform() const { return check->GetTransform(); }
Transform* ShopIcon::CircleTransform() const { return circle->GetTransform(); }
int32_t ShopIcon::LowestOrder() const { return portrait->sortingOrder; }

// ---- Motion ----

void ShopIcon::PlayChoose() { chooseTime = chooseDuration; }

void ShopIcon::OnFrame()
{
    constexpr float growth = 0.18f;
    if (chooseTime <= 0)
        return;
    chooseTime = std::max(0.0f, chooseTime - Clock::UnscaledDeltaTime());
    const float swing = std::sin(std::numbers::pi_v<float> * chooseTime / chooseDuration);
    const float scale = chosenScale * (1 + growth * swing);
    portrait->SetScale({scale, scale});
    circle->SetScale({scale, scale});
}
