#include "core/GameObjectExtension.h"

#include "engine/DrawnPieces.h"
#include "engine/Lines.h"
#include "engine/Particles.h"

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

static bool HasShape(Renderer& renderer)
{
    return !renderer.As<ParticleSystem>() && !renderer.As<LineRenderer>() && !renderer.As<TrailRenderer>();
}

void GameObjectExtension::Render(DrawList& list, const SceneObject* object, Vector3 position,
                                 const Quaternion& rotation, Vector3 scale)
{
    for (Renderer* renderer : object->GetAllInChildren<Renderer>())
    {
        if (!HasShape(*renderer))
            continue;
        const Transform& own = *renderer->GetTransform();
        const Matrix place = Matrix::From(position + own.Position() - object->Position(), rotation * own.Rotation(),
                                          Scaled(scale, own.WorldScale()));
        for (auto [key, material, mesh] : DrawnPieces(*renderer))
        {
            if (replaceShader) // on a copy, since other objects use the material too
            {
                material = std::make_shared<Material>(*material);
                material->SetShader(replaceShader);
            }
            key.depth = place.origin.z;
            mesh.Draw(list, key, material, place, Color::White());
        }
    }
}
