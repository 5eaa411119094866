#pragma once

#include "core/SingletonComponent.h"
#include "engine/Maths.h"

// The colour of the scene's light on models (FBXMesh). Sprites aren't lit.
class AmbientLight : public SingletonComponent<AmbientLight>
{
public:
    static Color Current() // white if the scene has no AmbientLight
    {
        const AmbientLight* light = InstanceIfExist();
        return light ? light->color : Color::White();
    }

    Color color;

private:
    REFLECT(AmbientLight, color)
};
