#pragma once

#include "engine/Component.h"

// Scales a banner's area to the screen's width in pixels.
class BannerWidthAdapter : public Component
{
public:
    void OnFirstFrame() override;

private:
    REFLECT(BannerWidthAdapter)
};
