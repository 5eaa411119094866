#include "render/EffectsTable.h"

#include "core/AssetLink.h"
#include "engine/Layers.h"
#include "engine/Scene.h"
#include "engine/Table.h"
#include "render/EmittedSystemInfo.h"
#include "render/GUIEffectOrder.h"
#include "render/ParticleSystemAutoDestroy.h"

#include <map>

struct EffectTemplates
{
    uint32_t sceneNumber = 0, edition = 0; // of the scene and tables that the templates were made for
    std::map<std::string, Ref<SceneObject>, std::less<>> byName = {};
    std::vector<std::shared_ptr<const Atlas>> atlases = {}; // kept loaded, so that no file is read during a match
};

// The effect's own particle system emits nothing, but playing or stopping it also plays or stops its children.
static SceneObject* MakeEffect(std::string_view name)
{
    SceneObject* effect = SceneObject::CreateTemplate(name);
    effect->Add<ParticleSystem>()->duration = 0;
    effect->Add<ParticleSystemAutoDestroy>();
    return effect;
}

static bool IsOfInterface(std::string_view effect)
{
    return effect.starts_with("GUI") || effect.starts_with("Brutality");
}

// Interface effects are drawn by the interface camera, scale with the screen and continue while the game is paused.
static void MoveToInterface(EffectPart& part)
{
    part.Owner()->SetLayer(Layer::UI);
    part.isInWorld = false;
    part.usesUnscaledTime = true;
    if (part.sortingLayer == SortingLayer::Default)
        part.sortingLayer = SortingLayer::GUI_FX_back;
}

static EffectTemplates ReadEffects()
{
    EffectTemplates templates{.sceneNumber = Scene::Number(), .edition = TableReader::Edition()};
    for (TableRow row : Table<TableRow>::Get("effects.json"))
    {
        const std::optional<TableRow> info = row.TakeRecord("emitted");
        auto* part = SceneObject::CreateTemplate("Part")->Add<EffectPart>();
        row.SetFields(Reflected(*part));
        Ref<SceneObject>& effect = templates.byName[part->effect];
        if (!effect)
            effect = MakeEffect(part->effect);
        if (info)
            info->SetFields(Reflected(*effect->GetOrAdd<EmittedSystemInfo>()));
        part->Owner()->SetParent(effect);
        part->Owner()->SetLocalPosition(part->place);
        if (IsOfInterface(part->effect))
        {
            MoveToInterface(*part);
            effect->GetOrAdd<GUIEffectOrder>();
        }
        if (auto atlas = Atlas::Load(part->atlasName);
            std::find(templates.atlases.begin(), templates.atlases.end(), atlas) == templates.atlases.end())
            templates.atlases.push_back(std::move(atlas));
    }
    return templates;
}

static const EffectTemplates& Templates()
{
    static EffectTemplates templates;
    if (templates.sceneNumber != Scene::Number() || templates.edition != TableReader::Edition())
    {
        for (const auto& [name, effect] : templates.byName)
            if (effect) // AssetLinks to a destroyed template look up the new one
                effect->Destroy();
        templates = ReadEffects();
    }
    return templates;
}

SceneObject* EffectsTable::Find(std::string_view name)
{
    const auto found = Templates().byName.find(name);
    return found != Templates().byName.end() ? found->second.Get() : nullptr;
}

std::vector<std::string> EffectsTable::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, effect] : Templates().byName)
        names.push_back(name);
    return names;
}

static const AssetLink::Source effects("effects", EffectsTable::Find);
