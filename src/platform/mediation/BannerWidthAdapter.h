#pragma once

#include "engine/Component.h"

// Makes the area of a banner as wide as the screen, in its own proportions.
class BannerWidthAdapter : public Component
{
public:
    void OnFirstFrame() override;

private:
    REFLECT(BannerWidthAdapter)
};
