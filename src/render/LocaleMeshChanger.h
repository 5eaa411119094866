#pragma once

#include "engine/Component.h"

// Gives the labels below it the present language's fonts and words.
class LocaleMeshChanger : public Component
{
public:
    void OnEnable() override { RefreshMeshFonts(); }
    void RefreshMeshFonts();
    static void RefreshBelow(const SceneObject* top); // all there, inactive ones too

private:
    REFLECT(LocaleMeshChanger)
};
