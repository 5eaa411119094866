#include "ui/InterfaceParts.h"

#include "engine/Physics.h"
#include "render/FadeGroup.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIMask.h"
#include "render/FlatUIScrollView.h"
#include "ui/GUIPopup.h"
#include "ui/GUIRibbon.h"
#include "ui/IdleMotion.h"
#include "ui/TweenColor.h"
#include "ui/TweenScale.h"
#include "ui/UprightPanel.h"

#include <algorithm>
#include <cassert>

InterfaceParts InterfaceParts::Page(std::string_view name)
{
    assert(isWhole);
    InterfaceParts page(*this);
    page.parent = NewChild(name, parent);
    count->entering = 0; // the entrance doesn't wait for parts of other pages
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
    SceneObject* backdrop = NewCover(name);
    backdrop->GetInParents<ScreenAnchor>()->isTurnedUpright = isTurnedUpright;
    return InterfaceParts(*this, backdrop, wholeView).Still();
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
    constexpr float besideTitle = 158; // units that the title can't use: the ribbon's ends and a margin
    constexpr float raysInset = 8; // pixels; keeps the turning rays inside the panel's round corners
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
    const float narrowest = hasTwoShapes ? std::min(wide.width, tall.width) : wide.width;
    ribbon->label->SetMaxTextLength((narrowest - besideTitle) * unit);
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
            picture->Owner()->Add<IdleMotion>()->swelling = 0.08f; // such notices mostly ask the player to wait
    }
    panel.Text({568, top + 211}, 22, text, {.width = 450, .isPlain = true});
    return panel;
}

GUIButton* InterfaceParts::NoticeButton(const ScreenPlace& place, const std::string& text, PartColour colour,
                                        std::string_view icon)
{
    return Button(place, {.text = text, .colour = colour, .icon = icon, .textSize = 30});
}

void InterfaceParts::BlockTouches()
{
    constexpr float everywhere = 10000;
    AddCollider(parent, {everywhere, everywhere});
    parent->Get<GUIPopup>()->touchBlocker = parent->Get<BoxCollider>();
}

// `background` receives the touches that drag the list, even those on buttons in the content.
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
