#include "ui/UprightPanel.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/Transform.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatUIMask.h"

#include <cmath>

void UprightPanel::OnEnable()
{
    ListenWhileEnabled(Screen::OnResized, &UprightPanel::Arrange);
    Arrange();
}

void UprightPanel::SetPlace(const SceneObject* part, const ScreenPlace& newPlace)
{
    for (Part& some : parts)
        if (some.holder == part)
            some.place = newPlace;
    Arrange();
}

void UprightPanel::SetTallHeight(float height)
{
    const float middle = place.tall.Centre().y, lost = (place.tall.height - height) / 2;
    for (Part& part : parts)
    {
        const float away = part.place.tall.Centre().y - middle;
        if (std::abs(away) > place.tall.height / 4)
            part.place.tall.y += away < 0 ? lost : -lost;
    }
    place.tall.y += lost;
    place.tall.height = height;
    Arrange();
}

void UprightPanel::Arrange()
{
    const bool isUpright = ScreenAnchor::IsViewUpright();
    const Rect panel = isUpright ? place.tall : place.wide;
    const Vector2 size = Vector2{panel.width, panel.height} * ScreenPlace::pixelsPerUnit;
    frame->SetDimensions(size + frameReach);
    inside->size = size - Vector2{inset, inset} * 2;
    for (const Part& part : parts)
    {
        const Rect at = isUpright ? part.place.tall : part.place.wide;
        const Vector2 away = (at.Centre() - panel.Centre()) * ScreenPlace::pixelsPerUnit;
        const float scale = at.width > 0 ? at.width / part.place.wide.width : 1;
        part.holder->SetLocalPosition({away.x, -away.y});
        part.holder->SetLocalScale({scale, scale, 1});
    }
}
