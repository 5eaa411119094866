#pragma once

#include "render/FlatUIScrollView.h"

// Cells that pass by, of which one always comes to rest in the middle: after a swipe, a touch on it, or a turn of the
// wheel. Cell n lies n x CellsOffset along the axis.
class ShopScrollView : public FlatUIScrollView
{
public:
    void OnDisable() override;
    void Down() override;
    void Up() override;
    void OverUpdate() override;
    float SwipeThreshold() const override { return swipeThresholdDistance; }
    Transform* GetChildForSnap(float offset) const override; // the snap transform, moved to the nearest cell
    void FlatUIManager_OnScrollWheelChange(float steps) override;

    float CellsOffset() const { return cellsOffset; }
    void SetCellsOffset(float value) { cellsOffset = value; }
    void GlideBy(int32_t cells); // from where it stands, or is on its way to
    void ComeToRest(); // at the cell that is nearest now

    // Template values
    Ref<Transform> snapTransform;
    float swipeThresholdDistance = 8; // pixels

private:
    float TouchedPlace() const;
    void GlideTo(float offset);
    void StopGliding();

    float cellsOffset = 1; // units
    bool isDown = false, isGliding = false;
    float target = 0;
    float velocity = 0; // units/s
    float offsetBefore = 0, offsetWhenTouched = 0;

    REFLECT(ShopScrollView, snapTransform, swipeThresholdDistance, cellsOffset)
};
