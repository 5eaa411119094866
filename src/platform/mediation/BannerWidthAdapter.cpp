/*
 * Scales both sides of the owner's quad by one factor: at width 640, 320 by 50 becomes 640 by 100.
 */
#include "platform/mediation/BannerWidthAdapter.h"

#include "core/CustomDebug.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "render/ColorQuad.h"

void BannerWidthAdapter::OnFirstFrame()
{
    const int32_t width = Screen::Width();
    CustomDebug::Log(">>>: " + std::to_string(width));
    auto* area = Owner()->Get<ColorQuad>();
    area->SetSize(area->Size() * (static_cast<float>(width) / area->Size().x));
}
