#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

// A part's place on the screen: its upper left corner, with y pointing down, and its size, in units of a view 1136 wide
// and 639 high. In a view with more room, the part stays near an edge or the middle of the view.
//     {476, 106, 639, 509}
//     ScreenPlace(476, 106, 639, 509).Tall(23, 598, 594, 473)
struct ScreenPlace
{
    static constexpr float pixelsPerUnit = 1308.0f / 1136; // interface pixels

    constexpr ScreenPlace() = default;
    constexpr ScreenPlace(float x, float y, float width, float height) : wide{x, y, width, height} {}
    static constexpr ScreenPlace Point(float x, float y) { return {x, y, 0, 0}; }

    // Sets another place for upright views, in units of a view 639 wide and 1136 high. Without it, a part at the top
    // keeps its distance to the nearer side, and any other part is centred, and scaled if necessary.
    constexpr ScreenPlace Tall(float x, float y, float width, float height) const
    {
        ScreenPlace place = *this;
        place.tall = {x, y, width, height};
        return place;
    }
    // Sets the share of a larger view's extra room that lies left of the part and above it. With 0 the part keeps its
    // distance to the left or upper edge, with 1 to the right or lower edge. Below 0, the share is chosen
    // automatically.
    constexpr ScreenPlace Holding(float x, float y) const
    {
        ScreenPlace place = *this;
        place.hold = {x, y};
        return place;
    }

    Vector2 Size() const { return Vector2{wide.width, wide.height} * pixelsPerUnit; }
    Vector2 Centre() const { return wide.Centre() * pixelsPerUnit; }

    Rect wide, tall;
    Vector2 hold{-1, -1}; // see Holding()

    REFLECT(ScreenPlace, wide, tall, hold)
};

// Keeps a part at its place in windows of any shape. If the view is too narrow for the whole screen, the parts shrink.
// In a long upright view, buttons lie near the lower edge, within reach of the thumb, and parts above them can grow.
class ScreenAnchor : public Component
{
public:
    void OnEnable() override;
    void MoveTo(const ScreenPlace& newPlace);
    static bool IsViewUpright();
    static Vector2 DesignedView(); // units; the size of the view for which places are given
    static float PixelsPerUnit(); // interface pixels; chosen so that DesignedView() fits into the window
    // Interface pixels kept free at the upper edge of an upright view, or at both sides of a wide one: a long phone has
    // its camera and round corners there.
    static Vector2 CameraRoom();

    // Template values
    ScreenPlace place;
    bool keepsSize = false; // the part itself takes another shape in an upright view, so it isn't scaled
    bool isFromMiddle = false; // the screen's origin is the middle of the view, and not its lower left corner
    bool coversView = false; // a background: enlarged until it fills the view
    bool isTurnedUpright = false; // it lies on its side in an upright view, its left part below
    float leastSeen = 0; // share of its width: if less is in the view, nothing is shown

private:
    void Arrange();

    REFLECT(ScreenAnchor, place, keepsSize, isFromMiddle, coversView, isTurnedUpright, leastSeen)
};
