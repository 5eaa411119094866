#include "ui/ScreenAnchor.h"

#include "engine/Screen.h"
#include "engine/Transform.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

constexpr Vector2 wideView{1136, 639}, tallView{639, 1136}; // units

void ScreenAnchor::OnEnable()
{
    ListenWhileEnabled(Screen::OnResized, &ScreenAnchor::Arrange);
    Arrange();
}

void ScreenAnchor::MoveTo(const ScreenPlace& newPlace)
{
    place = newPlace;
    Arrange();
}

static bool IsInTopBar(const Rect& place) { return place.y + place.height <= 90; }

// An upright screen has a stage at the top and buttons below it, within easy reach of the thumb. All in units.
constexpr float stageTop = 90, stageEnd = 640, reachTop = 470;

constexpr Vector2 stageMiddle{tallView.x / 2, (stageTop + stageEnd) / 2};

static bool IsOnStage(const Rect& place) { return place.y < reachTop && place.MaxY() <= stageEnd; }

// On a long phone the stage is taller, and parts on it can grow.
static float StageGrowth(float room)
{
    constexpr float most = 1.15f; // the widest part still fits
    return std::min(most, 1 + room / (stageEnd - stageTop));
}

// Chooses the share of a larger view's extra room that lies left of a part and above it.
static Vector2 HeldShare(const Rect& place, Vector2 view)
{
    constexpr float middle = 0.04f; // share of the view's width on each side of its middle
    constexpr float leftEdge = 130; // units
    const bool isTall = view.x < view.y;
    const float fromMiddle = place.Centre().x / view.x - 0.5f;
    const bool isLeft = fromMiddle <= -middle, isRight = fromMiddle >= middle;
    if (IsInTopBar(place))
        return {isLeft ? 0.0f : isRight ? 1.0f : 0.5f, 0};
    if (isLeft && place.MaxX() < leftEdge)
        return {0, isTall ? 0.0f : 0.5f};
    return {isRight && !isTall ? 1.0f : 0.5f, isTall && place.y >= reachTop ? 1.0f : 0.5f};
}

static Rect InTallView(const Rect& wide, bool isPopup)
{
    constexpr float margin = 21, popupMargin = 36, mostGrown = 1.15f; // popups grow, so that their text can be read
    if (IsInTopBar(wide))
    {
        const float fromRight = wideView.x - wide.x;
        return {wide.Centre().x < wideView.x / 2 ? wide.x : tallView.x - fromRight, wide.y, wide.width, wide.height};
    }
    const float width = std::max(wide.width, 1.0f), grown = isPopup ? (tallView.x - 2 * popupMargin) / width : 1;
    const float scale = std::min(std::clamp(grown, 1.0f, mostGrown), (tallView.x - 2 * margin) / width);
    const Vector2 size = Vector2{wide.width, wide.height} * scale;
    return {(tallView.x - size.x) / 2, wide.Centre().y / wideView.y * tallView.y - size.y / 2, size.x, size.y};
}

bool ScreenAnchor::IsViewUpright() { return Screen::Width() < Screen::Height(); }

Vector2 ScreenAnchor::DesignedView() { return IsViewUpright() ? tallView : wideView; }

float ScreenAnchor::PixelsPerUnit()
{
    const Vector2 pixels = InterfaceParts::ScreenSize(), design = DesignedView();
    return std::min(pixels.x / design.x, pixels.y / design.y);
}

Vector2 ScreenAnchor::CameraRoom()
{
    // A view with less extra room than `shorter` units isn't a long phone's.
    constexpr float shorter = 110, share = 0.25f, most = 38;
    const bool isTall = IsViewUpright();
    const float fit = PixelsPerUnit();
    const Vector2 room = InterfaceParts::ScreenSize() / fit - DesignedView();
    const float kept = std::clamp(((isTall ? room.y : room.x) - shorter) * share, 0.0f, most) * fit;
    return isTall ? Vector2{0, kept} : Vector2{kept, 0};
}

void ScreenAnchor::Arrange()
{
    const bool isTall = IsViewUpright();
    const float fit = PixelsPerUnit();
    const Vector2 design = DesignedView(), view = InterfaceParts::ScreenSize() / fit;

    Rect at = place.wide;
    if (isTall && !coversView)
        at = place.tall == Rect{} ? InTallView(place.wide, isFromMiddle) : place.tall;
    const Vector2 automatic = isFromMiddle ? Vector2{0.5f, 0.5f} : HeldShare(at, design);
    const Vector2 hold{place.hold.x < 0 ? automatic.x : place.hold.x, place.hold.y < 0 ? automatic.y : place.hold.y};
    const Vector2 room = view - design;
    const Vector2 camera = coversView ? Vector2{} : CameraRoom() / fit;
    // The phone's camera may be on either side, but not at the lower edge.
    const Vector2 free{room.x - 2 * camera.x, room.y - camera.y};
    Vector2 centre = coversView ? view / 2 : at.Centre() + camera + Vector2{free.x * hold.x, free.y * hold.y};
    const bool isPlacedFreely = !coversView && !isFromMiddle && place.hold.y < 0 && automatic.y == 0.5f;
    const float growth = isTall && isPlacedFreely && IsOnStage(at) ? StageGrowth(room.y) : 1;
    centre += (at.Centre() - stageMiddle) * (growth - 1);

    // A background that needs less growth than this isn't scaled, so that it stays sharp.
    constexpr float hardlyLarger = 1.001f;
    float scale = fit * growth / ScreenPlace::pixelsPerUnit;
    if (coversView)
    {
        const bool isTurned = isTall && isTurnedUpright;
        const Vector2 covered = isTurned ? Vector2{view.y, view.x} : view;
        scale *= std::max(covered.x / at.width, covered.y / at.height);
        if (scale > 1 && scale < hardlyLarger)
            scale = 1;
        GetTransform()->SetLocalRotation(Quaternion::AboutZ(isTurned ? 90 : 0));
    }
    else if (!keepsSize && at.width > 0 && at.height > 0)
        scale *= std::min(at.width / place.wide.width, at.height / place.wide.height);

    const float seen = std::min(centre.x + at.width / 2, view.x) - std::max(centre.x - at.width / 2, 0.0f);
    if (seen < leastSeen * at.width)
        scale = 0;

    const Vector2 origin = isFromMiddle ? view / 2 : Vector2{0, view.y};
    GetTransform()->SetLocalPosition(
        {(centre.x - origin.x) * fit, (origin.y - centre.y) * fit, GetTransform()->LocalPosition().z});
    GetTransform()->SetLocalScale({scale, scale, 1});
}
