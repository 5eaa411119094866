/*
 * Keeps a layer and an order as template values and copies them to the renderer on creation and
 * after each setter call.
 */
#pragma once

#include "engine/Renderer.h"
#include "engine/SceneObject.h"

// Sets the sorting layer and order of the renderer on its object.
class SortingLayerRenderer : public Component
{
public:
    void OnCreate() override { Apply(); }

    void SetSortingLayer(SortingLayer value)
    {
        sortingLayerID = value;
        Apply();
    }
    void SetSortingOrder(int32_t value)
    {
        sortingOrder = value;
        Apply();
    }

private:
    void Apply()
    {
        // Without a renderer the values are just stored, and reach one added later at the next
        // setter call.
        if (auto* renderer = Owner()->Get<Renderer>())
        {
            renderer->sortingLayer = sortingLayerID;
            renderer->sortingOrder = sortingOrder;
        }
    }

    SortingLayer sortingLayerID = SortingLayer::Default;
    int32_t sortingOrder = 0;

    REFLECT(SortingLayerRenderer, sortingLayerID, sortingOrder)
};
