#pragma once

#include "engine/Component.h"

class GUILayouter;

// Gives the labels below it the present language's fonts and words.
class LocaleMeshChanger : public Component
{
public:
    void OnEnable() override { RefreshMeshFonts(); }
    void OnFirstFrame() override { RefreshMeshFonts(); }
    void RefreshMeshFonts();
    static void RefreshBelow(const SceneObject* top); // all there, inactive ones too

    std::vector<Ref<GUILayouter>> rootLayouters; // template value: they measure anew afterwards

private:
    REFLECT_IN_SOURCE(LocaleMeshChanger)
};
