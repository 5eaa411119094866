/*
 * Fits a box collider to a layout cell: in size to the cell given or to rePositionPlace, in centre
 * only to the latter.
 */
#include "ui/GUICellColliderSetter.h"

#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "ui/GUILayoutCell.h"
#include "ui/GUIScreenManager.h"

void GUICellColliderSetter::RepositionForCell(const LayoutCellInfo& info)
{
    auto* collider = settedCollider ? settedCollider.Get() : Owner()->Get<BoxCollider>();
    if (!collider)
        return;
    // The other cell's rectangle dates from its latest Reposition, so that has to come first.
    const Rect& cell = rePositionPlace ? rePositionPlace->RecievedRect() : info.cellRect;
    Vector3 centre = collider->Centre();
    if (rePositionPlace)
    {
        const Vector3 away = rePositionPlace->GetTransform()->Position() - GetTransform()->Position();
        centre = Vector2{away.x, away.y} * GUIScreenManager::GuiScale();
    }
    collider->SetBox(centre, {cell.width * sizeMultiplier, cell.height * sizeMultiplier, 1});
}
