#pragma once

#include "engine/Component.h"
#include "engine/Material.h"

// A component on a camera's object that changes the camera's picture. The shader of PresentMaterial() finds the picture
// in _MainTex, with y up.
class ImageEffect : public Component
{
public:
    virtual std::shared_ptr<Material> PresentMaterial() = 0; // none: the picture stays as it is
};
