#pragma once

#include "engine/Component.h"

// Shows `upright` in an upright view, otherwise `wide`.
class EitherShape : public Component
{
public:
    void OnEnable() override;

    // Template values
    Ref<SceneObject> wide, upright;

private:
    void Arrange();

    REFLECT(EitherShape, wide, upright)
};
