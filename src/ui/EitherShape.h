#pragma once

#include "engine/Component.h"

// Shows one of two parts, as the view is wide or upright.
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
