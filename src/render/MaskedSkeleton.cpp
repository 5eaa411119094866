#include "render/MaskedSkeleton.h"

#include "engine/SceneObject.h"

Vector4 MaskedSkeleton::GetUVRect() const
{
    const Rect& uv = Region()->uv;
    return {uv.x, uv.y, uv.width, uv.height};
}

Matrix MaskedSkeleton::ToTexture() const
{
    const Transform* place = GetTransform();
    return LocalToTexture() *
           Matrix::From(place->LocalPosition(), place->LocalRotation(), place->LocalScale()).Inverse();
}
