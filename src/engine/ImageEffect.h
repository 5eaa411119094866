#pragma once

#include "engine/Component.h"
#include "engine/Material.h"

// On a camera's object: what the camera has drawn is drawn once more, through a material that changes it. The shader
// finds the picture in _MainTex with y up.
class ImageEffect : public Component
{
public:
    virtual std::shared_ptr<Material> PresentMaterial() = 0; // none: the picture stays as it is
};
