#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"
#include "render/FlatSystem.h"
#include "render/ILayoutCellHandler.h"
#include "ui/GUIOrientationManger.h"

#include <optional>

class GUILayoutCell;

// A row or a column that divides its length among the cells on its direct children. A root layouter fills the view. Its
// rotationType can limit it to one orientation.
class GUILayouter : public Component, public ILayoutCellHandler
{
public:
    static constexpr float DEFAULT_OFFSET = FlatSystem::IsRetina() ? 40 : 20; // pixels

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

    void Initialize(); // fills the whole view, unless it has an area already
    void ResetLayouter(); // forgets its area and its cells
    void RepositionForCell(const LayoutCellInfo& info) override; // called if it lies in another layouter's cell
    const std::optional<Rect>& OccupiedPixels() const { return occupiedPixels; }
    void SetOccupiedPixels(const Rect& area);

    // Template values
    GUILayouterRotationType rotationType{};
    GUILayouterType type{};
    bool isRootLayouter = true;
    bool isInversed = false; // from right to left, or from top to bottom

private:
    void UpdateLayout();
    Routine InitializeLater();
    void ShowForOrientation(GUILayouterRotationType current);
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType current);

    std::vector<Ref<GUILayoutCell>> cells;
    std::optional<Rect> occupiedPixels;
    bool isDirty = false; // the view changed while the layouter was hidden

    REFLECT(GUILayouter, rotationType, type, isRootLayouter, isInversed)
};

// A marker without effect in the game.
class GUILayoutUpdater : public Component
{
    REFLECT(GUILayoutUpdater)
};
