#include "render/DrawableMesh.h"

#include "engine/SceneObject.h"
#include "render/AmbientLight.h"
#include "render/FlatSpriteCollectionData.h"

void DrawableMesh::SetScale(Vector2 value)
{
    scale = value;
    Rebuild();
}

void DrawableMesh::SetAnchors(HorizontalAnchor horizontal, VerticalAnchor vertical)
{
    horizAnchor = horizontal;
    vertAnchor = vertical;
    Rebuild();
}

void DrawableMesh::Rebuild()
{
    if (!original)
        return;
    if (!data.empty())
        if (const auto materials = FlatSpriteCollectionData::Get(data).MaterialInsts(); !materials.empty())
            material = materials.front();

    mesh = std::make_shared<Mesh>(*original);
    for (Vector3& vertex : mesh->vertices)
        vertex = Scaled(vertex, {scale.x, scale.y, 1});
    mesh->RecalculateBounds();

    const Vector3 low = mesh->bounds.Min(), size = mesh->bounds.Size();
    const Vector3 anchor{low.x + size.x * static_cast<float>(horizAnchor) / 2,
                         low.y + size.y * (1 - static_cast<float>(vertAnchor) / 2)};
    for (Vector3& vertex : mesh->vertices)
        vertex = vertex - anchor;
    mesh->RecalculateBounds();
}

void FBXMesh::Build()
{
    if (!referenceFBX || !referenceMaterial)
        return;
    mesh = referenceFBX;
    material = referenceMaterial;
}

void FBXMesh::Draw(DrawList& list)
{
    if (mesh)
        mesh->Draw(list, SortingKey(), MaterialFor(Texture::White()), GetTransform()->World(),
                   color * AmbientLight::Current());
}
