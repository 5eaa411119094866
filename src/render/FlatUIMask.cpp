#include "render/FlatUIMask.h"

#include "engine/Renderer.h"
#include "engine/SceneObject.h"

#include <algorithm>

void FlatUIMask::Build()
{
    if (!material)
        material = std::make_shared<Material>(Shader::Find("MaskedSprite"));

    constexpr float least = 0.001f; // an empty window shows nothing
    Matrix toShare; // from its own space: 0 to 1 within the window
    toShare.right = {1 / std::max(size.x, least), 0, 0};
    toShare.up = {0, 1 / std::max(size.y, least), 0};
    toShare.origin = {0.5f, 0.5f, 0};
    material->Set("_Mask0", Texture::White());
    material->Set("_Mask0_Rect", Vector4{0, 0, 1, 1});
    material->Set("_Mask0_Transform", toShare * GetTransform()->World().Inverse());

    for (Renderer* content : Owner()->GetAllInChildren<Renderer>())
        if (!content->material)
            content->material = material;
}

void FlatUIMask::OnDisable()
{
    for (Renderer* content : Owner()->GetAllInChildren<Renderer>(true))
        if (content->material == material)
            content->material = nullptr;
}

bool FlatUIMask::IsSeen(Vector3 worldPoint) const
{
    const Vector3 point = GetTransform()->ToLocal(worldPoint);
    return std::abs(point.x) <= size.x / 2 && std::abs(point.y) <= size.y / 2;
}

void FlatUIMask::RepositionForCell(const LayoutCellInfo& info)
{
    size = {info.cellRect.width, info.cellRect.height};
    Build();
}
