/*
 * Limits renderers to a world rectangle through one shared Rect: Build overwrites its contents, so
 * renderers that already hold it follow each change.
 */
#include "render/FlatUIMask.h"

#include "engine/Renderer.h"
#include "engine/SceneObject.h"

#include <algorithm>

REFLECT_FIELDS(FlatUIMask, size)

static const FlatUIMask* Outer(const FlatUIMask* mask)
{
    // Starts at the parent so that the search can't find this mask itself.
    const Transform* parent = mask->GetTransform()->Parent();
    return parent ? parent->Object()->GetInParents<FlatUIMask>() : nullptr;
}

static Rect Common(const Rect& a, const Rect& b)
{
    // Rectangles that don't meet get size 0, not a negative one: 0 to 10 and 15 to 20 give a width
    // of max(0, 10 - 15) = 0.
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::max(0.0f, std::min(a.MaxX(), b.MaxX()) - left),
            std::max(0.0f, std::min(a.MaxY(), b.MaxY()) - bottom)};
}

Rect FlatUIMask::Area() const
{
    const Vector3 corner = GetTransform()->ToWorld(-size / 2), opposite = GetTransform()->ToWorld(size / 2);
    const Rect own{corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y};
    const FlatUIMask* outer = Outer(this);
    return outer && outer->IsActiveAndEnabled() ? Common(own, outer->Area()) : own;
}

void FlatUIMask::Build()
{
    *window = Area();
    for (Renderer* content : Owner()->GetAllInChildren<Renderer>())
        content->window = window;
}

void FlatUIMask::OnDisable()
{
    // Includes inactive renderers, and leaves alone those that another mask has since given its
    // own window.
    for (Renderer* content : Owner()->GetAllInChildren<Renderer>(true))
        if (content->window == window)
            content->window = nullptr;
}

bool FlatUIMask::IsSeen(Vector3 worldPoint) const { return Area().Contains(worldPoint.XY()); }

void FlatUIMask::RepositionForCell(const LayoutCellInfo& info)
{
    size = {info.cellRect.width, info.cellRect.height};
    Build();
}
