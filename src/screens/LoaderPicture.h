#pragma once

#include "engine/Component.h"

// The background of the loading screen. Upright windows have their own picture.
class LoaderPicture : public Component
{
public:
    static void AddTo(SceneObject* screenTemplate);

    void OnEnable() override;

private:
    void Arrange();

    REFLECT(LoaderPicture)
};
