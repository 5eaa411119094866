/*
 * Divides an area among the cells directly below it, in a row or a column. The area comes from the
 * screen in Initialize or from an outer cell in RepositionForCell; both go through
 * SetOccupiedPixels to UpdateLayout, which calls Reposition on each cell. An unset occupiedPixels
 * means that the layout is still due: after a turn of the device ResetLayouter clears it, and
 * InitializeLater fills it at the end of the frame.
 */
#include "ui/GUILayouter.h"

#include "core/CustomDebug.h"
#include "engine/SceneObject.h"
#include "ui/GUILayoutCell.h"
#include "ui/ScreenDimentions.h"

#include <algorithm>

// ---- Set-up and orientation ----

void GUILayouter::OnCreate()
{
    ResetLayouter();
    if (isRootLayouter) // += instead of ListenWhileEnabled, so that a hidden layouter gets the event, too
        GUIOrientationManger::OnDeviceOrientationChanged +=
            {this, &GUILayouter::GUIOrientationManger_OnDeviceOrientationChanged};
}

void GUILayouter::OnEnable()
{
    // Makes up for a change of orientation that came while the layouter was inactive, and clears
    // the mark so that it happens once.
    if (std::exchange(isDirty, false))
        InitializeLater();
}

void GUILayouter::OnFirstFrame()
{
    if (isRootLayouter)
        ShowForOrientation(GUIOrientationManger::Instance()->CurrentRotationType());
    Initialize();
}

void GUILayouter::ShowForOrientation(GUILayouterRotationType current)
{
    if (rotationType != GUILayouterRotationType::Both)
        Owner()->SetActive(rotationType == current);
}

void GUILayouter::GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType current)
{
    // Comes first, because it can change whether the layouter is active in the test below.
    ShowForOrientation(current);
    ResetLayouter();
    if (IsActiveAndEnabled())
        InitializeLater();
    else
        isDirty = true;
}

Routine GUILayouter::InitializeLater()
{
    co_await EndOfFrame();
    Initialize();
}

// ---- The area ----

void GUILayouter::ResetLayouter()
{
    occupiedPixels.reset();
    cells.clear();
}

void GUILayouter::Initialize()
{
    // A layouter that already got its area, from a cell or from an earlier queued call, keeps it.
    if (occupiedPixels)
        return;
    const auto width = static_cast<float>(ScreenDimentions::Width()),
               height = static_cast<float>(ScreenDimentions::Height());
    const auto [shorter, longer] = std::minmax(width, height);
    // A layouter bound to Landscape takes the longer side as its width even in a window of 1080 by
    // 1920, giving 1920 by 1080.
    const bool isLandscape = rotationType == GUILayouterRotationType::Landscape ||
                             (rotationType == GUILayouterRotationType::Both && width > height);
    SetOccupiedPixels(isLandscape ? Rect{0, 0, longer, shorter} : Rect{0, 0, shorter, longer});
}

void GUILayouter::SetOccupiedPixels(const Rect& area)
{
    occupiedPixels = area;
    // Cells are gathered once after each reset, so ones added later are ignored until
    // ResetLayouter has emptied the list.
    if (cells.empty())
        for (GUILayoutCell* cell : Owner()->GetAllInChildren<GUILayoutCell>(true))
            if (cell->GetTransform()->Parent() == GetTransform())
                cells.emplace_back(cell);
    UpdateLayout();
}

void GUILayouter::RepositionForCell(const LayoutCellInfo& info)
{
    SetOccupiedPixels(info.cellRect);
    // Cells are laid out from 0 upwards, so a row in a cell 400 wide, anchored Left, starts at
    // -200 and can reach to 200.
    Vector3 place{0, 0, GetTransform()->LocalPosition().z};
    switch (info.anchor)
    {
    case AnchorType::Top: place.y = info.cellRect.height / 2; break;
    case AnchorType::Bottom: place.y = -info.cellRect.height / 2; break;
    case AnchorType::Left: place.x = -info.cellRect.width / 2; break;
    case AnchorType::Right: place.x = info.cellRect.width / 2; break;
    case AnchorType::Center: break;
    }
    GetTransform()->SetLocalPosition(place);
}

// ---- The cells ----

void GUILayouter::UpdateLayout()
{
    if (cells.empty() || !cells.front())
        return;
    const bool isRow = type == GUILayouterType::Horizontal;
    const float length = isRow ? occupiedPixels->width : occupiedPixels->height;
    const float across = isRow ? occupiedPixels->height : occupiedPixels->width;
    const auto viewLength = static_cast<float>(isRow ? ScreenDimentions::Width() : ScreenDimentions::Height());

    int32_t taken = 0;
    float weights = 0;
    bool hasFlexible = false;
    for (const GUILayoutCell* cell : cells)
        switch (cell->Type())
        {
        case GUILayoutCellType::FixedSize: taken += static_cast<int32_t>(cell->SizeValue()); break;
        case GUILayoutCellType::RelativeFixedSize: taken += static_cast<int32_t>(cell->SizeValue() * length); break;
        case GUILayoutCellType::Flexible:
            weights += cell->SizeValue();
            hasFlexible = true;
            break;
        }
    const int32_t left = static_cast<int32_t>(length) - taken;
    if (hasFlexible && left > 0 && weights <= 0)
        CustomDebug::LogError(Owner()->Name() + ": Weights for flexible cells is 0!", Owner());

    // For a length of 300 with a fixed cell of 100 and flexible weights 1 and 3, left is 200 and
    // the flexible cells get 50 and 150. The three start at 0, 100 and 150; inversed, at 200, 150
    // and 0.
    int32_t offset = isInversed ? static_cast<int32_t>(length) : 0;
    for (GUILayoutCell* cell : cells)
    {
        float size = cell->SizeValue();
        if (cell->Type() == GUILayoutCellType::RelativeFixedSize)
            size *= viewLength;
        else if (cell->Type() == GUILayoutCellType::Flexible)
            size = weights > 0 ? size * static_cast<float>(left) / weights : 0;

        const float start = static_cast<float>(offset) - (isInversed ? size : 0);
        offset += isInversed ? -static_cast<int32_t>(size) : static_cast<int32_t>(size);
        cell->Reposition(type, isRow ? Rect{start, -across / 2, size, across} : Rect{-across / 2, start, across, size});
    }
}
