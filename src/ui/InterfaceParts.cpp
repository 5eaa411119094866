#include "ui/InterfaceParts.h"

#include "engine/Layers.h"
#include "engine/Physics.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "render/ColorQuad.h"
#include "render/FadeGroup.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatProgressBar.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIMask.h"
#include "render/FlatUIScrollView.h"
#include "ui/GUIPopup.h"
#include "ui/GUIReward.h"
#include "ui/GUIRibbon.h"
#include "ui/GUIScreenManager.h"
#include "ui/IdleMotion.h"
#include "ui/ProgressBar.h"
#include "ui/ScreenEntrance.h"
#include "ui/TweenColor.h"
#include "ui/TweenPosition.h"
#include "ui/TweenScale.h"
#include "ui/UprightPanel.h"

#include <algorithm>
#include <cassert>
#include <map>

constexpr float unit = ScreenPlace::pixelsPerUnit;
constexpr ScreenPlace wholeView{0, 0, 1136, 639};

Vector2 InterfaceParts::ScreenSize()
{
    return Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) *
           GUIScreenManager::GuiScale();
}

std::string InterfaceParts::AtlasOf(std::string_view region)
{
    static const std::map<std::string_view, std::string_view> atlases{
        {"ui", "interface"}, {"treasure", "treasures"}, {"popup", "popups"},  {"emoji", "emojis"},
        {"medal", "medals"}, {"mode", "modes"},         {"ladder", "ladder"}, {"effect", "effects"},
        {"prop", "props"},   {"fruit", "targets"},      {"bird", "targets"},  {"power-up", "targets"},
        {"piece", "pieces"}};
    static const std::map<std::string_view, std::string_view> foldersOfAtlases{
        {"portrait", "portraits/"}, {"weapon", "weapons/"}, {"weapon-icon", "weapon-icons/"}};
    const size_t slash = std::min(region.find('/'), region.size());
    const std::string_view folder = region.substr(0, slash);
    if (const auto found = atlases.find(folder); found != atlases.end())
        return std::string(found->second);
    if (const auto found = foldersOfAtlases.find(folder); found != foldersOfAtlases.end())
    {
        const std::string_view name = region.substr(slash + 1);
        return std::string(found->second) + std::string(name.substr(0, name.find('-')));
    }
    return std::string(folder); // "loader"
}

// ---- Objects ----

InterfaceParts::InterfaceParts(std::string_view name)
    : parent(SceneObject::CreateTemplate(name)), isWhole(true), entersOneByOne(true), count(std::make_shared<Count>())
{
    parent->SetLayer(Layer::UI);
}

InterfaceParts::InterfaceParts(SceneObject* parent) : parent(parent), count(std::make_shared<Count>())
{
    for (const Renderer* renderer : parent->GetAllInChildren<Renderer>(true))
        count->nextOrder = std::max(count->nextOrder, renderer->sortingOrder + 1);
}

InterfaceParts::InterfaceParts(const InterfaceParts& outer, SceneObject* parent, const ScreenPlace& place)
    : parent(parent),
      entersOneByOne(outer.entersOneByOne),
      area{place.wide.x * unit, place.wide.y * unit, place.Size().x, place.Size().y},
      count(outer.count)
{
}

static SceneObject* NewChild(std::string_view name, SceneObject* parent)
{
    SceneObject* child =
        parent->IsTemplate() ? SceneObject::CreateTemplate(name, parent) : SceneObject::Create(name, parent);
    child->SetLayer(Layer::UI);
    return child;
}

// Its origin is the middle of the place. A part of the whole hangs on an object that is anchored in the view, so that
// the part itself is free to move.
SceneObject* InterfaceParts::NewObject(std::string_view name, const ScreenPlace& place, Entrance entrance)
{
    if (isWhole)
    {
        auto* anchor = NewChild("Place", parent)->Add<ScreenAnchor>();
        anchor->place = place;
        anchor->isFromMiddle = parent->GetInParents<GUIPopup>() != nullptr;
        SceneObject* part = NewChild(name, anchor->Owner());
        AddEntrance(part, place, entrance);
        return part;
    }
    SceneObject* object = NewChild(name, parent);
    const Vector2 away = place.Centre() - area.Centre();
    object->SetLocalPosition({away.x, -away.y});
    AddEntrance(object, place, entrance);
    return object;
}

void InterfaceParts::AddEntrance(SceneObject* part, const ScreenPlace& place, Entrance entrance)
{
    constexpr float pause = 0.05f, longestPause = 0.4f; // seconds from one to the next, and for the last
    constexpr float sideWay = 104, popupWay = 20;       // units; from above half as much
    constexpr float slideTime = 0.32f, riseTime = 0.2f, popTime = 0.28f, leaveTime = 0.18f;
    constexpr float popupDelay = 0.15f; // its panel comes first
    auto* control = parent->GetInParents<GUIControl>();
    if (!control || !entersOneByOne || entrance == Entrance::None)
        return;

    const bool isPopup = control->As<GUIPopup>() != nullptr, isSliding = isPopup || entrance == Entrance::Slide;
    if (isSliding && !isPopup && !isWhole)
        return; // with its panel
    Tweener* tween = nullptr;
    if (isSliding)
    {
        const float fromMiddle = place.Centre().x - wholeView.Centre().x;
        const Vector3 away = isPopup                              ? Vector3{0, -popupWay}
                             : std::abs(fromMiddle) < sideWay / 2 ? Vector3{0, sideWay / 2}
                                                                  : Vector3{std::copysign(sideWay, fromMiddle), 0};
        auto* slide = part->Add<TweenPosition>();
        slide->useAbsolutePosValues = true;
        slide->endPosition = part->LocalPosition();
        slide->beginPosition = slide->endPosition + away * unit;
        slide->animationCurve = Curve::Bezier(0.2f, 0.9f, 0.3f, 1);
        slide->duration = isPopup ? riseTime : slideTime;
        tween = slide;
    }
    else
    {
        auto* pop = part->Add<TweenScale>();
        pop->beginScale = {0.6f, 0.6f, 1};
        pop->animationCurve = Curve::Bezier(0.34f, 1.56f, 0.64f, 1);
        pop->duration = popTime;
        tween = pop;
    }
    tween->useCurve = true;
    const float delay = std::min(pause * static_cast<float>(count->entering++), longestPause);
    control->AddTween(tween, isPopup ? popupDelay + delay : delay);
    control->TweensData().back().hideDurationScale = leaveTime / tween->duration;
    if (!isPopup)
        control->Owner()->GetOrAdd<ScreenEntrance>();
}

template <class T>
T* InterfaceParts::NewDrawn(SceneObject* object)
{
    T* drawn = object->Add<T>();
    drawn->sortingLayer = SortingLayer::GUI_elements;
    drawn->sortingOrder = count->nextOrder++;
    return drawn;
}

// How far a stretched drawing reaches beyond its place: by its rim at each side, and more below.
struct FrameReach
{
    float rim, below;
};

static FrameReach ReachOf(std::string_view region)
{
    static const std::map<std::string_view, FrameReach> reaches{
        {"ui/panel", {5, 11}},   {"ui/card-light", {5, 11}}, {"ui/card-amber", {5, 11}}, {"ui/card-dark", {5, 11}},
        {"ui/inset", {0, 0}},    {"ui/stage", {5, 13}},      {"ui/card", {4, 7}},        {"ui/plaque", {4, 7}},
        {"ui/bubble", {4, 4}},   {"ui/pill", {3, 3}},        {"ui/badge", {4, 4}},       {"ui/tag-red", {4, 4}},
        {"ui/tag-teal", {4, 4}}, {"ui/health-track", {4, 4}}};
    const auto found = reaches.find(region);
    return found == reaches.end() ? FrameReach{0, 0} : found->second;
}

FlatSlicedSprite* InterfaceParts::NewFrame(SceneObject* object, std::string_view region, Vector2 size)
{
    const auto [rim, below] = ReachOf(region);
    auto* frame = NewDrawn<FlatSlicedSprite>(NewChild("Frame", object));
    frame->SetSprite(AtlasOf(region), region);
    frame->SetDimensions({size.x + 2 * rim, size.y + rim + below});
    frame->GetTransform()->SetLocalPosition({0, (rim - below) / 2});
    return frame;
}

FlatTextMesh* InterfaceParts::NewText(SceneObject* object, float size, const std::string& textOrKey,
                                      const TextLook& look)
{
    auto* text = NewDrawn<FlatTextMesh>(object);
    text->fontName = look.isPlain ? "plain" : "title";
    text->SetData({.text = textOrKey,
                   .fontSize = size * unit,
                   .maxTextLength = look.width * unit,
                   .color = look.color,
                   .anchor = look.anchor});
    return text;
}

void InterfaceParts::AddCollider(SceneObject* object, Vector2 size)
{
    object->Add<BoxCollider>()->SetBox({}, {size, 1});
}

// ---- What holds other parts ----

InterfaceParts InterfaceParts::Page(std::string_view name)
{
    assert(isWhole);
    InterfaceParts page(*this);
    page.parent = NewChild(name, parent);
    count->entering = 0; // what lies on other pages isn't seen
    return page;
}

InterfaceParts InterfaceParts::Group(const ScreenPlace& place, std::string_view name)
{
    return {*this, NewObject(name, place), place};
}

InterfaceParts InterfaceParts::Still() const
{
    InterfaceParts still(*this);
    still.entersOneByOne = false;
    return still;
}

InterfaceParts InterfaceParts::Backdrop(std::string_view name, bool isTurnedUpright)
{
    InterfaceParts backdrop = Still().Group(wholeView, name);
    auto* anchor = backdrop.parent->Parent()->Object()->Get<ScreenAnchor>();
    anchor->coversView = true;
    anchor->isTurnedUpright = isTurnedUpright;
    return backdrop;
}

InterfaceParts InterfaceParts::Panel(const ScreenPlace& place, std::string_view look)
{
    SceneObject* panel = NewObject("Panel", place);
    NewFrame(panel, "ui/" + std::string(look), place.Size());
    AddCollider(panel, place.Size());
    return {*this, panel, place};
}

InterfaceParts InterfaceParts::PopupPanel(const ScreenPlace& place, const std::string& title, PartColour colour)
{
    constexpr float besideTitle = 205; // units of the panel's width: the ribbon's ends, and a close button
    constexpr float raysInset = 8; // the rays keep within the round corners
    const bool hasTwoShapes = place.tall.width > 0;
    auto* popup = parent->Get<GUIPopup>();
    assert(popup);
    Shade(Color::FromHex(0x1a0f2b).WithAlpha(0.66f));
    BlockTouches();

    parent->Add<FadeGroup>();
    auto* fade = parent->Add<TweenColor>();
    fade->duration = 0.15f;
    popup->AddTween(fade);

    SceneObject* panel = NewObject("Panel", place, Entrance::None);
    auto* growing = panel->Add<TweenScale>();
    growing->beginScale = {0.7f, 0.7f, 1};
    growing->useCurve = true;
    growing->animationCurve = Curve::Bezier(0.2f, 1.4f, 0.4f, 1);
    growing->duration = 0.35f;
    popup->AddTween(growing);
    FlatSlicedSprite* frame = NewFrame(panel, "ui/panel", place.Size());

    InterfaceParts inner(*this, panel, place);
    InterfaceParts rays = InterfaceParts(*this, NewChild("Rays", panel), place).Still();
    auto* inside = rays.parent->Add<FlatUIMask>();
    inside->size = place.Size() - Vector2{raysInset, raysInset} * 2;
    rays.Rays(place.wide.Centre(), std::max(place.wide.width, place.tall.height) * 0.6f,
              Color::FromHex(0x6a54a8).WithAlpha(0.6f));
    if (hasTwoShapes)
    {
        panel->Parent()->Object()->Get<ScreenAnchor>()->keepsSize = true;
        auto* shape = panel->Add<UprightPanel>();
        shape->place = place;
        shape->frame = frame;
        shape->frameReach = frame->Dimensions() - place.Size();
        shape->inside = inside;
        shape->inset = raysInset;
    }

    const Rect &wide = place.wide, &tall = place.tall;
    InterfaceParts top = inner.Area(ScreenPlace::Point(wide.Centre().x, wide.y).Tall(tall.Centre().x, tall.y, 0, 0));
    GUIRibbon* ribbon = top.Ribbon(title, colour);
    FlatTextMeshData words = ribbon->label->Data();
    words.maxTextLength = ((hasTwoShapes ? std::min(wide.width, tall.width) : wide.width) - besideTitle) * unit;
    ribbon->label->SetData(words);
    inner.Unroll(ribbon, 0.1f);
    return inner;
}

InterfaceParts InterfaceParts::Area(const ScreenPlace& place, std::string_view name)
{
    SceneObject* holder = NewObject(name, place, Entrance::None);
    if (auto* shape = parent->Get<UprightPanel>())
        shape->parts.push_back({holder, place});
    return {*this, holder, place};
}

InterfaceParts InterfaceParts::Notice(const std::string& title, std::string_view emblem, const std::string& text,
                                      PartColour colour, bool hasButtons)
{
    const float top = hasButtons ? 128 : 184, height = hasButtons ? 382 : 270;
    InterfaceParts panel = PopupPanel({316, top, 504, height}, title, colour);
    const Vector2 middle{568, top + 109};
    panel.Halo(middle, 68);
    if (!emblem.empty())
    {
        FlatSprite* picture = panel.Picture(middle, emblem, 0.9f);
        if (!hasButtons)
            picture->Owner()->Add<IdleMotion>()->swelling = 0.08f; // something goes on
    }
    panel.Text({568, top + 211}, 22, text, {.width = 450, .isPlain = true});
    return panel;
}

GUIButton* InterfaceParts::NoticeButton(const ScreenPlace& place, const std::string& text, PartColour colour,
                                        std::string_view icon)
{
    return Button(place, {.text = text, .colour = colour, .icon = icon, .textSize = 30});
}

// The finger drags the background, which hears of touches on the content too.
InterfaceParts InterfaceParts::List(const ScreenPlace& place, bool isVertical, FlatUIScrollView** view)
{
    SceneObject* list = NewObject("List", place);
    AddCollider(list, place.Size());
    auto* background = list->Add<FlatUIItem>();
    list->Add<FlatUIMask>()->size = place.Size();
    SceneObject* content = NewChild("Content", list);
    auto* scrolling = list->Add<FlatUIScrollView>();
    scrolling->backgroundBtn = background;
    scrolling->contentContainer = content;
    scrolling->scrollDirection = isVertical ? ScrollDirection::Vertical : ScrollDirection::Horizontal;
    if (view)
        *view = scrolling;
    return InterfaceParts(*this, content, place).Still();
}

InterfaceParts InterfaceParts::Cell(const ScreenPlace& place, GUIButton** button, std::string_view look)
{
    SceneObject* cell = NewObject("Cell", place);
    AddCollider(cell, place.Size());
    auto* item = cell->Add<GUIButton>();
    item->size = place.Size();
    item->isPairCentred = false;
    item->soundType = UISoundType::Button;
    SceneObject* face = NewChild("Face", cell);
    item->face = face;
    if (!look.empty())
        NewFrame(face, "ui/" + std::string(look), place.Size());
    SceneObject* writing = NewChild("Writing", face);
    item->writing = writing;
    if (button)
        *button = item;
    return InterfaceParts(*this, writing, place).Still();
}

// ---- What is touched ----

// The button with its frame alone.
GUIButton* InterfaceParts::NewButton(std::string_view name, const ScreenPlace& place, PartColour colour,
                                     Entrance entrance)
{
    SceneObject* object = NewObject(name, place, entrance);
    AddCollider(object, place.Size());
    auto* button = object->Add<GUIButton>();
    button->soundType = UISoundType::Button;
    button->size = place.Size();
    button->colour = colour;

    SceneObject* face = NewChild("Face", object);
    button->face = face;
    if (colour == PartColour::Green)
        face->Add<IdleMotion>()->swelling = 0.03f; // the way on
    button->frame = NewDrawn<FlatSlicedSprite>(NewChild("Frame", face));
    button->frame->SetSprite("interface", PictureOf("button", colour));
    button->writing = NewChild("Writing", face);
    return button;
}

GUIButton* InterfaceParts::Button(const ScreenPlace& place, const ButtonLook& look)
{
    constexpr float usualTextSize = 0.5f; // of the height
    GUIButton* button = NewButton(look.text.empty() ? look.icon : look.text, place, look.colour);
    SceneObject* writing = button->writing->Object();
    if (!look.icon.empty())
    {
        button->icon = NewDrawn<FlatSprite>(NewChild("Icon", writing));
        button->icon->SetSprite(AtlasOf(look.icon), look.icon);
    }
    if (!look.text.empty())
        button->label = NewText(NewChild("Caption", writing),
                                look.textSize > 0 ? look.textSize : place.wide.height * usualTextSize, look.text, {});
    return button;
}

InterfaceParts InterfaceParts::PictureButton(const ScreenPlace& place, std::string_view region, PartColour colour,
                                             GUIButton** made)
{
    GUIButton* button = NewButton(region, place, colour);
    button->isPairCentred = false;
    SceneObject* writing = button->writing->Object();
    button->picture = NewDrawn<FlatSprite>(NewChild("Picture", writing));
    button->picture->SetSprite(AtlasOf(region), region);
    button->picture->GetTransform()->SetLocalPosition({-place.Size().x / 2, place.Size().y / 2});
    if (made)
        *made = button;
    return InterfaceParts(*this, writing, place).Still();
}

GUIButton* InterfaceParts::BackButton()
{
    GUIButton* button = Button({17, 14, 64, 61}, {.icon = "ui/symbol-back"});
    button->soundType = UISoundType::BackButton;
    button->Owner()->SetName("Back");
    return button;
}

GUIButton* InterfaceParts::CloseButton()
{
    constexpr float size = 57, left = 9, below = 5; // its middle, from the corner
    const auto* shape = parent->Get<UprightPanel>();
    const Rect tall = shape ? shape->place.tall : Rect{};
    const float x = area.MaxX() / unit - left - size / 2, y = area.y / unit + below - size / 2;
    const ScreenPlace corner =
        ScreenPlace(x, y, size, size).Tall(tall.MaxX() - left - size / 2, tall.y + below - size / 2, size, size);
    GUIButton* button = Area(corner).Still().Button( // at once usable
        corner, {.colour = PartColour::Red, .icon = "ui/symbol-close"});
    button->soundType = UISoundType::CancelButton;
    button->Owner()->SetName("Close");
    return button;
}

// ---- What is read ----

FlatTextMesh* InterfaceParts::Text(Vector2 baseline, float size, const std::string& textOrKey, const TextLook& look)
{
    constexpr float middleOfLine = 0.35f; // above the base line, in sizes: the middle of capitals, too
    const ScreenPlace place = ScreenPlace::Point(baseline.x, baseline.y - middleOfLine * size);
    return NewText(NewObject(textOrKey.empty() ? "Text" : textOrKey, place), size, textOrKey, look);
}

FlatTextMesh* InterfaceParts::Title(const std::string& textOrKey)
{
    const ScreenPlace besideBack = ScreenPlace::Point(108, 46).Tall(22, 102, 0, 0); // upright: the balances are there
    return NewText(NewObject("Title", besideBack), 35, textOrKey, {.anchor = TextAnchor::MiddleLeft, .width = 400});
}

GUIRibbon* InterfaceParts::Ribbon(Vector2 middle, const std::string& textOrKey, PartColour colour)
{
    constexpr float below = 6.5f; // the drawing's middle lies below the ribbon's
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
    constexpr float iconPlace = 10, plusPlace = 22; // from the ends
    const Vector2 size = place.Size();
    SceneObject* counter = NewObject(icon, place);
    SceneObject* writing = counter;
    if (button)
    {
        AddCollider(counter, {size.x, size.y + 28}); // more than is seen: it is small for a finger
        auto* item = counter->Add<GUIButton>();
        item->size = size;
        item->isPairCentred = false;
        item->soundType = UISoundType::Button;
        writing = NewChild("Face", counter);
        item->face = writing;
        *button = item;
    }
    NewFrame(writing, "ui/pill", size);
    const auto add = [&](std::string_view region, float x) {
        auto* picture = NewDrawn<FlatSprite>(NewChild("Icon", writing));
        picture->SetSprite(AtlasOf(region), region);
        picture->GetTransform()->SetLocalPosition({x, 0});
    };
    add(icon, iconPlace - size.x / 2);
    if (button)
        add("ui/plus", size.x / 2 - plusPlace);
    FlatTextMesh* amount = NewText(NewChild("Amount", writing), 20, "0", {.width = place.wide.width - 70});
    amount->GetTransform()->SetLocalPosition({3, 0});
    return amount;
}

FlatTextMesh* InterfaceParts::Coins(GUIButton** shop) { return Counter({785, 21, 155, 38}, "ui/coin", shop); }
FlatTextMesh* InterfaceParts::Gems(GUIButton** shop) { return Counter({961, 21, 155, 38}, "ui/gem", shop); }

FlatTextMesh* InterfaceParts::TimeLeft(const ScreenPlace& place)
{
    constexpr float clockScale = 0.6f, clockPlace = 24;
    SceneObject* pill = NewObject("TimeLeft", place);
    NewFrame(pill, "ui/pill", place.Size());
    auto* clock = NewDrawn<FlatSprite>(NewChild("Clock", pill));
    clock->SetSprite("interface", "ui/clock");
    clock->SetScale({clockScale, clockScale});
    clock->GetTransform()->SetLocalPosition({clockPlace - place.Size().x / 2, -2});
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
    constexpr float edge = 5; // of the track that stays seen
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

// ---- What is seen ----

FlatSprite* InterfaceParts::Picture(Vector2 place, std::string_view region, float scale)
{
    SceneObject* object = NewObject(region, ScreenPlace::Point(place.x, place.y));
    auto* picture = NewDrawn<FlatSprite>(object);
    picture->SetSprite(AtlasOf(region), region);
    picture->SetScale({scale, scale});
    return picture;
}

FlatProgressBar* InterfaceParts::Sector(Vector2 place, std::string_view region, float scale)
{
    auto* sector = NewDrawn<FlatProgressBar>(NewObject(region, ScreenPlace::Point(place.x, place.y)));
    sector->SetSprite(AtlasOf(region), region);
    sector->SetScale({scale, scale});
    return sector;
}

FlatSlicedSprite* InterfaceParts::Stretched(const ScreenPlace& place, std::string_view region)
{
    return NewFrame(NewObject(region, place), region, place.Size());
}

ColorQuad* InterfaceParts::Plain(const ScreenPlace& place, const Color& color)
{
    auto* quad = NewDrawn<ColorQuad>(NewObject("Plain", place));
    quad->SetAnchor(AnchorEnum::MiddleCenter);
    quad->SetSize(place.Size());
    quad->SetTintColor(color);
    return quad;
}

void InterfaceParts::Rays(Vector2 middle, float radius, const Color& color, float turnSpeed)
{
    constexpr float drawnRadius = 260;
    FlatSprite* rays = Picture(middle, "ui/rays", radius * unit / drawnRadius);
    rays->color = color;
    rays->Owner()->Add<IdleMotion>()->turnSpeed = turnSpeed;
}

void InterfaceParts::Halo(Vector2 middle, float radius)
{
    constexpr float drawnRadius = 128;
    for (const auto& [share, alpha] : {std::pair{1.0f, 0.1f}, std::pair{0.74f, 0.12f}})
        Picture(middle, "ui/halo", share * radius * unit / drawnRadius)->color = Color::White().WithAlpha(alpha);
}

GUIReward* InterfaceParts::Reward(Vector2 middle, float scale)
{
    constexpr float heapFoot = -50, amountPlace = -92;
    Halo(middle, 124 * scale);
    SceneObject* object = NewObject("Reward", ScreenPlace::Point(middle.x, middle.y));
    object->SetLocalScale({scale, scale, 1});
    auto* reward = object->Add<GUIReward>();
    const auto add = [&](std::string_view name, std::string_view region, float y) {
        auto* picture = NewDrawn<FlatSprite>(NewChild(name, object));
        picture->SetSprite(AtlasOf(region), region);
        picture->GetTransform()->SetLocalPosition({0, y});
        return picture;
    };
    reward->heap = add("Heap", "treasure/coins-1", heapFoot);
    reward->heap->Owner()->Add<IdleMotion>()->bobHeight = 4;
    reward->icon = add("Icon", "ui/coin", amountPlace);
    reward->label = NewText(NewChild("Amount", object), 47, "+0", {.color = Color::FromHex(0xffe27a)});
    reward->label->GetTransform()->SetLocalPosition({0, amountPlace});
    return reward;
}

SceneObject* InterfaceParts::Pedestal(Vector2 feet, float scale, PartColour colour)
{
    SceneObject* stand = NewObject("Pedestal", ScreenPlace::Point(feet.x, feet.y));
    auto* pedestal = NewDrawn<FlatSprite>(NewChild("Stand", stand));
    pedestal->SetSprite("interface", PictureOf("pedestal", colour));
    pedestal->SetScale({scale, scale});
    SceneObject* figure = NewChild("Figure", stand);
    figure->SetLocalScale({scale, scale, 1});
    auto* shadow = NewDrawn<FlatSprite>(NewChild("Shadow", figure));
    shadow->SetSprite("effects", "effect/shadow");
    LeaveRoom(3); // for the figure, its weapon and the arm in front of it
    return figure;
}

SkeletonAnimation* InterfaceParts::Actor(Vector2 feet, const std::string& skin, float scale)
{
    auto* actor = NewDrawn<SkeletonAnimation>(NewObject(skin, ScreenPlace::Point(feet.x, feet.y)));
    actor->Owner()->SetLocalScale({scale, scale, 1});
    actor->skinName = skin;
    actor->usesUnscaledTime = true;
    return actor;
}

void InterfaceParts::LeaveRoom(int32_t renderers) { count->nextOrder += renderers; }

void InterfaceParts::Background(const Color& color, bool hasRays)
{
    constexpr float dotsHeight = 174;
    SceneObject* back = NewObject("Background", wholeView, Entrance::None);
    back->Parent()->Object()->Get<ScreenAnchor>()->coversView = true;
    const Vector2 size = wholeView.Size();

    auto* plain = NewDrawn<ColorQuad>(back);
    plain->SetAnchor(AnchorEnum::MiddleCenter);
    plain->SetSize(size);
    plain->SetTintColor(color);
    if (hasRays)
        InterfaceParts(*this, back, wholeView)
            .Still()
            .Rays(wholeView.wide.Centre(), 720, Color::White().WithAlpha(0.16f), 6);
    auto* dots = NewDrawn<FlatTiledSprite>(NewChild("Dots", back));
    dots->SetSprite("interface", "ui/dots");
    dots->SetDimensions({size.x + 48, dotsHeight});
    dots->GetTransform()->SetLocalPosition({0, (dotsHeight - size.y) / 2});
}

void InterfaceParts::NightBackground()
{
    SceneObject* back = NewObject("Background", wholeView, Entrance::None);
    back->Parent()->Object()->Get<ScreenAnchor>()->coversView = true;
    const Vector2 size = wholeView.Size();
    const auto add = [&](std::string_view region, float y, float scale) {
        auto* strip = NewDrawn<FlatSprite>(NewChild(region, back));
        strip->SetSprite("locations/City", region);
        strip->SetScale({scale, scale});
        strip->GetTransform()->SetLocalPosition({-size.x / 2, y - size.y / 2});
    };
    auto* sky = NewDrawn<GradientQuad>(back);
    sky->SetAnchor(AnchorEnum::MiddleCenter);
    sky->SetSize(size);
    sky->SetGradientDirection(GradientDirectionEnum::Vertical);
    sky->SetGradient({{0, Color::FromHex(0xffb784)}, {0.5f, Color::FromHex(0x8a4fae)}, {1, Color::FromHex(0x3a2f86)}});
    add("City/far", 200, 2.6f);
    add("City/middle", 150, 2.6f);
    add("City/near", 60, 1.3f);

    auto* dusk = NewDrawn<ColorQuad>(NewChild("Dusk", back));
    dusk->SetAnchor(AnchorEnum::MiddleCenter);
    dusk->SetSize(size);
    dusk->SetTintColor(Color::FromHex(0x3a2a86).WithAlpha(0.5f));
    auto* rays = NewDrawn<FlatSprite>(NewChild("Rays", back));
    rays->SetSprite("interface", "ui/rays");
    rays->SetScale({4.5f, 4.5f});
    rays->GetTransform()->SetLocalPosition({-size.x * 0.29f, size.y * 0.02f});
    rays->color = Color::White().WithAlpha(0.12f);
    rays->Owner()->Add<IdleMotion>()->turnSpeed = 6;
}

void InterfaceParts::BlockTouches()
{
    constexpr float everywhere = 10000;
    AddCollider(parent, {everywhere, everywhere});
    parent->Get<GUIPopup>()->touchBlocker = parent->Get<BoxCollider>();
}

ColorQuad* InterfaceParts::Shade(const Color& color)
{
    SceneObject* shade = NewObject("Shade", wholeView, Entrance::None);
    shade->Parent()->Object()->Get<ScreenAnchor>()->coversView = true;
    auto* quad = NewDrawn<ColorQuad>(shade);
    quad->SetAnchor(AnchorEnum::MiddleCenter);
    quad->SetSize(wholeView.Size());
    quad->SetTintColor(color);
    return quad;
}
