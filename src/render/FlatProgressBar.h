#pragma once

#include "render/FlatBaseSprite.h"

ENUM(FillDirection, Horizontal = 0, Vertical = 1, Radial90 = 2, Radial180 = 3, Radial360 = 4)

// A picture of which only a share is seen: from the left, from below, or swept clockwise: about its lower left corner,
// the middle of its lower edge, or its middle, from the top. A straight one of a size of its own keeps its round ends.
class FlatProgressBar : public FlatBaseSprite
{
public:
    float FillAmount() const { return mFillAmount; }
    void SetFillAmount(float value); // kept within 0 and 1

    FillDirection fillDirection = FillDirection::Radial360;
    bool invert = false;  // from the other side
    bool rotated = false; // the picture lies on its side

    void Draw(DrawList& list) override;

protected:
    Rect Area() const override;

private:
    float DrawnAmount(Vector2 size) const;
    bool IsStraight() const
    {
        return fillDirection == FillDirection::Horizontal || fillDirection == FillDirection::Vertical;
    }

    float mFillAmount = 1;
    float drawnShare = 1; // of the area, while a bar with round ends is drawn

    REFLECT_IN_SOURCE(FlatProgressBar)
};
