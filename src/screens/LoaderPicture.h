#pragma once

#include "engine/Component.h"

// The game's first picture, behind all else. It covers the window, and lies on its side in an upright one.
class LoaderPicture : public Component
{
public:
    static void AddTo(SceneObject* screenTemplate);

    void OnEnable() override;
    void OnDisable() override;

private:
    void Arrange();

    REFLECT(LoaderPicture)
};
