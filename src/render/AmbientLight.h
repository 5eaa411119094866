#pragma once

#include "core/SingletonComponent.h"
#include "engine/Maths.h"

// The scene's light on models. Pictures bring their own.
class AmbientLight : public SingletonComponent<AmbientLight>
{
public:
    static Color Current() // white until somebody has changed it
    {
        const AmbientLight* light = InstanceIfExist();
        return light ? light->color : Color::White();
    }

    Color color;

private:
    REFLECT(AmbientLight, color)
};
