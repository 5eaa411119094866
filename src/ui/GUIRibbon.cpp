#include "ui/GUIRibbon.h"

#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"

#include <algorithm>

void GUIRibbon::Fit()
{
    constexpr float margin = 30, tail = 38, height = 89; // tail, height: as in the picture
    const float width = label->CurrentMeshBounds().Size().x;
    if (width == fittedWidth)
        return;
    fittedWidth = width;
    ribbon->SetDimensions({std::max(leastWidth, width + 2 * margin) + 2 * tail, height});
}
