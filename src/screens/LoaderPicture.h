#pragma once

#include "engine/Component.h"

// The game's first picture, behind all else. It covers the window; an upright one has a drawing of its own.
class LoaderPicture : public Component
{
public:
    static void AddTo(SceneObject* screenTemplate);

    void OnEnable() override;

private:
    void Arrange();

    REFLECT(LoaderPicture)
};
