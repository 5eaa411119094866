#include "duel/LevelVSHuman.h"

#include "duel/ArrowDragger.h"
#include "engine/Scene.h"

SceneObject* LevelVSHuman::MakeTemplate()
{
    auto* level = SceneObject::CreateTemplate("Level")->Add<LevelVSHuman>();
    return MakeDuelTemplate(level, "LevelVSHuman", GameType::VSHuman);
}

void LevelVSHuman::EnableDragging() { arrowDragger->SetIsDraggingEnabled(true); }
