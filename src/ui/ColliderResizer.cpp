#include "ui/ColliderResizer.h"

#include "core/CustomDebug.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"

void ColliderResizer::RepositionForCell(const LayoutCellInfo& info)
{
    if (auto* collider = settedCollider ? settedCollider.Get() : Owner()->Get<BoxCollider>())
        collider->SetBox(collider->Centre(), {info.cellRect.width * xCoof, info.cellRect.height * yCoof, 1});
    else
        CustomDebug::LogError("Collider not set !", Owner());
}
