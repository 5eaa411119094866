#include "ui/InterfaceParts.h"

#include "render/FlatBaseSprite.h"
#include "render/FlatProgressBar.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIControl.h"
#include "ui/GUIRibbon.h"
#include "ui/IdleMotion.h"
#include "ui/ProgressBar.h"
#include "ui/TweenScale.h"

#include <algorithm>

FlatTextMesh* InterfaceParts::Text(Vector2 baseline, float size, const std::string& textOrKey, const TextLook& look)
{
    constexpr float middleOfLine = 0.35f; // share of the text size: from the base line to the middle of capitals
    const ScreenPlace place = ScreenPlace::Point(baseline.x, baseline.y - middleOfLine * size);
    return NewText(NewObject(textOrKey.empty() ? "Text" : textOrKey, place), size, textOrKey, look);
}

FlatTextMesh* InterfaceParts::Title(const std::string& textOrKey)
{
    const ScreenPlace besideBack =
        ScreenPlace::Point(108, 46).Tall(22, 110, 0, 0).Holding(0, 0); // upright: below the back button
    SceneObject* object = NewObject("Title", besideBack, Entrance::Pop); // sliding in, it would cross the back button
    return NewText(object, 35, textOrKey, {.anchor = TextAnchor::MiddleLeft, .width = 400});
}

GUIRibbon* InterfaceParts::Ribbon(Vector2 middle, const std::string& textOrKey, PartColour colour)
{
    constexpr float below = 6.5f; // pixels from the ribbon's middle down to the middle of its picture
    SceneObject* object = NewObject("Ribbon", ScreenPlace::Point(middle.x, middle.y), Entrance::None);
    auto* ribbon = object->Add<GUIRibbon>();
    ribbon->ribbon = NewDrawn<FlatSlicedSprite>(NewChild("Frame", object));
    ribbon->ribbon->SetSprite("interface", PictureOf("ribbon", colour));
    ribbon->ribbon->GetTransform()->SetLocalPosition({0, -below});
    ribbon->label = NewText(NewChild("Words", object), 35, textOrKey, {});
    return ribbon;
}

GUIRibbon* InterfaceParts::Ribbon(const std::string& textOrKey, PartColour colour)
{
    return Ribbon(Vector2{area.Centre().x, area.y} / unit, textOrKey, colour);
}

void InterfaceParts::Unroll(GUIRibbon* ribbon, float delay)
{
    auto* unrolling = ribbon->Owner()->Add<TweenScale>();
    unrolling->beginScale = {0, 1, 1};
    unrolling->method = Method::EaseOut;
    unrolling->duration = 0.2f;
    parent->GetInParents<GUIControl>()->AddTween(unrolling, delay);
}

FlatTextMesh* InterfaceParts::Counter(const ScreenPlace& place, std::string_view icon, GUIButton** button)
{
    constexpr float iconPlace = 10, plusPlace = 22; // pixels from the bar's ends to the pictures' middles
    constexpr float iconReach = 46, plusReach = 38, endRoom = 12; // pixels at the ends that the number keeps free
    const Vector2 size = place.Size();
    SceneObject* counter = NewObject(icon, place);
    SceneObject* writing = counter;
    if (button)
    {
        AddCollider(counter, {size.x, size.y + 28}); // taller than the bar, which is small for a finger
        auto* item = counter->Add<GUIButton>();
        item->size = size;
        item->isPairCentred = false;
        item->soundType = UISoundType::Button;
        writing = NewChild("Face", counter);
        item->face = writing;
        *button = item;
    }
    NewFrame(writing, "ui/pill", size);
    NewPicture("Icon", writing, icon, {iconPlace - size.x / 2, 0});
    if (button)
        NewPicture("Icon", writing, "ui/plus", {size.x / 2 - plusPlace, 0});
    const float middle = button ? 1 : 12, toIcon = size.x / 2 - iconReach + middle;
    const float toEnd = size.x / 2 - (button ? plusReach : endRoom) - middle;
    FlatTextMesh* amount = NewText(NewChild("Amount", writing), 20, "0", {.width = 2 * std::min(toIcon, toEnd) / unit});
    amount->GetTransform()->SetLocalPosition({middle, 0});
    return amount;
}

FlatTextMesh* InterfaceParts::Coins(GUIButton** shop) { return Counter({785, 21, 155, 38}, "ui/coin", shop); }
FlatTextMesh* InterfaceParts::Gems(GUIButton** shop) { return Counter({961, 21, 155, 38}, "ui/gem", shop); }

FlatTextMesh* InterfaceParts::TimeLeft(const ScreenPlace& place)
{
    constexpr float clockScale = 0.6f, clockPlace = 24;
    SceneObject* pill = NewObject("TimeLeft", place);
    NewFrame(pill, "ui/pill", place.Size());
    NewPicture("Clock", pill, "ui/clock", {clockPlace - place.Size().x / 2, -2})->SetScale({clockScale, clockScale});
    FlatTextMesh* time = NewText(NewChild("Time", pill), 20, "0:00", {.width = place.wide.width - 50});
    time->GetTransform()->SetLocalPosition({14, 0});
    return time;
}

FlatTextMesh* InterfaceParts::Badge(Vector2 middle, const std::string& text)
{
    constexpr float height = 34;
    SceneObject* badge = NewObject("Badge", ScreenPlace::Point(middle.x, middle.y));
    auto* beat = badge->Add<IdleMotion>();
    beat->swelling = 0.12f;
    beat->swellTime = 0.4f;
    beat->swellEvery = 2;
    const float width = std::max(height, 14.0f * static_cast<float>(text.size()) + 20);
    NewFrame(badge, "ui/badge", {width, height});
    return NewText(NewChild("Words", badge), 18, text, {});
}

ProgressBar* InterfaceParts::Bar(const ScreenPlace& place, std::string_view colour)
{
    constexpr float edge = 5; // pixels of the track that stay visible around the fill
    const Vector2 size = place.Size();
    SceneObject* object = NewObject("Bar", place);
    NewFrame(object, "ui/health-track", size);
    auto* fill = NewDrawn<FlatProgressBar>(NewChild("Fill", object));
    fill->fillDirection = FillDirection::Horizontal;
    fill->SetSprite("interface", "ui/health-" + std::string(colour));
    fill->size = {size.x - 2 * edge, size.y - 2 * edge};
    fill->GetTransform()->SetLocalPosition({edge - size.x / 2, size.y / 2 - edge});
    auto* bar = object->Add<ProgressBar>();
    bar->progressBar = fill;
    bar->minFill = 0;
    bar->maxFill = 1;
    return bar;
}
