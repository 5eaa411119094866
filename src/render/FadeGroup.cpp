#include "render/FadeGroup.h"

#include "engine/Renderer.h"
#include "engine/SceneObject.h"

void FadeGroup::Share()
{
    for (Renderer* content : Owner()->GetAllInChildren<Renderer>())
        content->opacity = opacity;
}

void FadeGroup::OnAfterFrame()
{
    if (*opacity < 1)
        Share();
}

void FadeGroup::OnDisable()
{
    for (Renderer* content : Owner()->GetAllInChildren<Renderer>(true))
        if (content->opacity == opacity)
            content->opacity = nullptr;
}
