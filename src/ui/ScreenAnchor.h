#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

// Where a part stands on a screen: its upper left corner, with y running down, and its size, in units of a view 1136
// wide and 639 high. Sideways the part keeps to the nearer edge, or to the middle.
//     {476, 106, 639, 509}
//     ScreenPlace(476, 106, 639, 509).Tall(23, 598, 594, 473)
struct ScreenPlace
{
    static constexpr float pixelsPerUnit = 1308.0f / 1136; // of the interface

    constexpr ScreenPlace() = default;
    constexpr ScreenPlace(float x, float y, float width, float height) : wide{x, y, width, height} {}
    static constexpr ScreenPlace Point(float x, float y) { return {x, y, 0, 0}; }

    // In an upright view, 639 wide and 1136 high. Without it, what stands at the top keeps to its edge, and the rest is
    // centred and shrunk until it fits.
    constexpr ScreenPlace Tall(float x, float y, float width, float height) const
    {
        ScreenPlace place = *this;
        place.tall = {x, y, width, height};
        return place;
    }
    // Who gets the room of a view that is wider or higher: 0 for what lies behind the part (it keeps its distance to
    // the left or upper edge), 1 for what lies before it, 0.5 for both.
    constexpr ScreenPlace Holding(float x, float y) const
    {
        ScreenPlace place = *this;
        place.hold = {x, y};
        return place;
    }

    Vector2 Size() const { return Vector2{wide.width, wide.height} * pixelsPerUnit; }
    Vector2 Centre() const { return wide.Centre() * pixelsPerUnit; }

    Rect wide, tall;
    Vector2 hold{-1, -1}; // below 0: by the place

    REFLECT(ScreenPlace, wide, tall, hold)
};

// Holds a part at its place in every window. A view too narrow for the whole screen shrinks all parts alike. In an
// upright one that is higher, buttons lie at the lower edge, within reach of the thumb, and the figures above them
// grow.
class ScreenAnchor : public Component
{
public:
    void OnEnable() override;
    void MoveTo(const ScreenPlace& newPlace);
    static bool IsViewUpright();
    static Vector2 DesignedView(); // that places are told for, in units
    static float PixelsPerUnit(); // interface pixels, so that the present window shows all of it
    // Interface pixels kept free at the upper edge of an upright view, or at both sides of a wide one: a long phone has
    // its camera and round corners there.
    static Vector2 CameraRoom();

    // Template values
    ScreenPlace place;
    bool keepsSize = false; // in an upright view it has another shape, and isn't scaled to it
    bool isFromMiddle = false; // the screen's origin is the middle of the view, and not its lower left corner
    bool coversView = false; // a background: grown until it fills the view
    bool isTurnedUpright = false; // it lies on its side in an upright view, its left part below
    float leastSeen = 0; // share of its width: if less is in the view, nothing is shown

private:
    void Arrange();

    REFLECT(ScreenAnchor, place, keepsSize, isFromMiddle, coversView, isTurnedUpright, leastSeen)
};
