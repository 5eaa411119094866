/*
 * Takes a rectangle from a layouter, moves its own object to the rectangle's centre along the
 * layout direction and hands the rectangle on to its handlers. The handlers are looked up in
 * OnCreate, and again in Reposition while none has been found.
 */
#include "ui/GUILayoutCell.h"

#include "core/CustomDebug.h"
#include "engine/SceneObject.h"
#include "render/FlatSystem.h"

#include <algorithm>

REFLECT_FIELDS(GUILayoutCell, type, layoutHandlerObjects, sizeValue, cellContentAnchor)

void GUILayoutCell::OnCreate()
{
    InitHandlerObjects();
    SetSizeValue(sizeValue);
}

void GUILayoutCell::SetSizeValue(float value)
{
    // Depends on `type`, so set that first. Passing SizeValue() back in would double a fixed size
    // again on a retina display.
    sizeValue = FlatSystem::IsRetina() && type == GUILayoutCellType::FixedSize ? value * 2 : value;
}

void GUILayoutCell::InitHandlerObjects()
{
    // Kept from the first call, so that the suffix added below isn't repeated in the name.
    if (cachedName.empty())
        cachedName = Owner()->Name();
    layoutHandlers.clear();
    for (const Ref<SceneObject>& object : layoutHandlerObjects)
        if (!object || !object->Get<ILayoutCellHandler>())
        {
            Owner()->SetName(cachedName + "(NOT_FOUND_HANDLERS)");
            CustomDebug::LogWarning("no handlers found in GUILayoutCell references, gameObject name = " + cachedName);
        }
        else if (std::find(layoutHandlers.begin(), layoutHandlers.end(), object) == layoutHandlers.end())
            layoutHandlers.push_back(object);
}

void GUILayoutCell::Reposition(GUILayouterType direction, const Rect& rect)
{
    recievedRect = rect;
    recievedType = direction;
    Vector3 place = GetTransform()->LocalPosition();
    (direction == GUILayouterType::Vertical ? place.y : place.x) =
        direction == GUILayouterType::Vertical ? rect.Centre().y : rect.Centre().x;
    GetTransform()->SetLocalPosition(place);

    if (layoutHandlers.empty() && !layoutHandlerObjects.empty())
        InitHandlerObjects();
    for (const Ref<SceneObject>& handler : layoutHandlers)
        if (handler)
            handler->Get<ILayoutCellHandler>()->RepositionForCell({recievedType, cellContentAnchor, recievedRect});
}
