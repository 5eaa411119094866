#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"
#include "render/FlatSystem.h"
#include "render/ILayoutCellHandler.h"
#include "ui/GUIOrientationManger.h"

#include <optional>

class GUILayoutCell;

// A row or a column that shares its length among the cells right below it. It begins at its own origin and is centred
// across. One for the whole view may belong to one orientation, and shows itself only in that.
class GUILayouter : public Component, public ILayoutCellHandler
{
public:
    static constexpr float DEFAULT_OFFSET = FlatSystem::IsRetina() ? 40 : 20; // pixels between parts

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

    void Initialize(); // with the whole view, unless it has its place already
    void ResetLayouter(); // forgets its place and its cells
    void RepositionForCell(const LayoutCellInfo& info) override; // as a part of another layout
    const std::optional<Rect>& OccupiedPixels() const { return occupiedPixels; }
    void SetOccupiedPixels(const Rect& area);

    // Template values
    GUILayouterRotationType rotationType{};
    GUILayouterType type{};
    bool isRootLayouter = true;
    bool isInversed = false; // from right to left, from top to bottom

private:
    void UpdateLayout();
    Routine InitializeLater();
    void ShowForOrientation(GUILayouterRotationType current);
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType current);

    std::vector<Ref<GUILayoutCell>> cells;
    std::optional<Rect> occupiedPixels;
    bool isDirty = false; // the view changed while it was hidden

    REFLECT(GUILayouter, rotationType, type, isRootLayouter, isInversed)
};

// Marks an object whose layout an editor may refresh.
class GUILayoutUpdater : public Component
{
    REFLECT(GUILayoutUpdater)
};
