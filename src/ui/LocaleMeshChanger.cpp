#include "ui/LocaleMeshChanger.h"

#include "core/LocalisationManager.h"
#include "engine/SceneObject.h"
#include "render/FlatTextMesh.h"
#include "ui/GUILayouter.h"

#include <algorithm>

REFLECT_FIELDS(LocaleMeshChanger, rootLayouters)

void LocaleMeshChanger::RefreshMeshFonts()
{
    const auto &defaults = LocalisationManager::Instance()->DefaultLanguageFonts(),
               &fonts = LocalisationManager::Instance()->CurrentLanguageFonts();
    for (FlatTextMesh* mesh : Owner()->GetAllInChildren<FlatTextMesh>(true))
        if (const auto found = std::find(defaults.begin(), defaults.end(), mesh->DefaultFontData());
            found != defaults.end() && !fonts.empty())
        {
            mesh->SetFont(fonts[static_cast<size_t>(found - defaults.begin())]);
            mesh->ForceBuild();
        }
    for (GUILayouter* layouter : rootLayouters)
        if (layouter)
            layouter->ResetLayouter();
}

void LocaleMeshChanger::RefreshBelow(const SceneObject* top)
{
    for (LocaleMeshChanger* changer : top->GetAllInChildren<LocaleMeshChanger>(true))
        changer->RefreshMeshFonts();
}
