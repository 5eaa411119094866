#include "render/FlatSpriteFromTexture.h"

void FlatSpriteFromTexture::ForceBuild()
{
    if (!texture)
    {
        MeshClear();
        return;
    }
    const Vector2 pixels{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    const Rect area = RectAt(anchor, pixels / pixelsPerMeter);
    SetCurrentMaterial(Material::For(texture));
    SetMeshVertices({{area.x, area.y}, {area.x, area.MaxY()}, {area.MaxX(), area.MaxY()}, {area.MaxX(), area.y}});
    SetMeshUV({{0, 1}, {0, 0}, {1, 0}, {1, 1}});
    SetMeshTriangles({0, 1, 2, 0, 2, 3});
    MeshRecalculateBounds();
}
