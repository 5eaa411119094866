#pragma once

#include "engine/Component.h"

class GUILayouter;

// Gives the labels below its object the fonts of the current language.
class LocaleMeshChanger : public Component
{
public:
    void OnEnable() override { RefreshMeshFonts(); }
    void OnFirstFrame() override { RefreshMeshFonts(); }
    void RefreshMeshFonts();
    static void RefreshBelow(const SceneObject* top); // includes `top` itself and inactive objects

    std::vector<Ref<GUILayouter>> rootLayouters; // template value; each of them is reset after a refresh

private:
    REFLECT_IN_SOURCE(LocaleMeshChanger)
};
