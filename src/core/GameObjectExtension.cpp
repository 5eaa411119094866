#include "core/GameObjectExtension.h"

#include "engine/Renderer.h"

void GameObjectExtension::SetSortingLayerRecursively(const SceneObject* object, SortingLayer layer)
{
    for (Renderer* renderer : object->GetAllInChildren<Renderer>(true))
        renderer->sortingLayer = layer;
}

void GameObjectExtension::RaiseSortingOrderRecursively(const SceneObject* object, int32_t by)
{
    for (Renderer* renderer : object->GetAllInChildren<Renderer>(true))
        renderer->sortingOrder += by;
}
