#pragma once

#include "render/FlatUIScrollView.h"

// A strip of cells that comes to rest with one cell in the middle. The cells are CellsOffset() pixels apart.
class ShopScrollView : public FlatUIScrollView
{
public:
    void OnEnable() override;
    void Down() override;
    void Up() override;
    void OverUpdate() override;
    void Stop() override;
    float SwipeThreshold() const override { return swipeThresholdDistance; }
    Transform* GetChildForSnap(float offset) const override; // snapTransform, moved to `offset` rounded to whole cells
    void FlatUIManager_OnScrollWheelChange(float steps) override;

    float CellsOffset() const { return cellsOffset; }
    void SetCellsOffset(float value) { cellsOffset = value; }
    void GlideBy(int32_t cells); // counted from the present place, or from the target while gliding
    void ComeToRest(); // at the cell that is nearest to the middle now

    // Template values
    Ref<Transform> snapTransform;
    float swipeThresholdDistance = 8; // pixels

private:
    float TouchedPlace() const;
    void GlideTo(float offset);

    float cellsOffset = 1; // pixels
    bool isDown = false, isGliding = false;
    float target = 0;
    float velocity = 0; // pixels/s
    float offsetBefore = 0, offsetWhenTouched = 0;

    REFLECT(ShopScrollView, snapTransform, swipeThresholdDistance, cellsOffset)
};
