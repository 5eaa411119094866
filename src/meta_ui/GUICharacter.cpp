#include "meta_ui/GUICharacter.h"

#include "core/CharacterNameType.h"
#include "core/LowerCase.h"
#include "core/WeaponType.h"
#include "engine/Layers.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "fighters/Character.h"

#include <algorithm>

static const Character::Summary* FindSummary(CharacterNameType type)
{
    static uint32_t sceneNumber = 0;
    static std::vector<Character::Summary> summaries;
    if (summaries.empty() || sceneNumber != Scene::Number())
    {
        sceneNumber = Scene::Number();
        summaries = Character::Summaries();
    }
    const auto found = std::find_if(summaries.begin(), summaries.end(), [=](const Character::Summary& summary) {
        return summary.characterNameType == type;
    });
    return found == summaries.end() ? nullptr : &*found;
}

// A fighter with two looks is shown as two figures in the menu. One of them, chosen at random, fights.
static std::vector<MultipleCharacterInfo> BothOf(const Character::Summary& fighter)
{
    constexpr float halfGap = 80, watchTime = 1;
    const auto one = [&](const std::string& look, float offset) {
        return MultipleCharacterInfo{.multipleCharacterType = fighter.characterNameType,
                                     .multipleDataAssetSkeleton = look,
                                     .multipleCharacterOffset = offset,
                                     .menuIdleDelayMultipleCharacter = watchTime};
    };
    return {one(fighter.look, -halfGap), one(fighter.otherLook, halfGap)};
}

SceneObject* GUICharacter::MakeTemplate(CharacterNameType type)
{
    const Character::Summary* fighter = FindSummary(type);
    if (!fighter)
        return nullptr;
    SceneObject* object = SceneObject::CreateTemplate(EnumName(type));
    auto* figure = object->Add<GUICharacter>();
    const std::string number = std::to_string(static_cast<int32_t>(type));
    figure->characterNameTypes = {type};
    figure->portrait = "portrait/" + number;
    figure->portraitAtlas = "portraits/" + number;
    figure->weapon = fighter->weapon;
    figure->weaponIconName = IconOf(fighter->weapon);
    figure->weaponIconAtlas = IconAtlasOf(fighter->weapon);
    figure->dataAssetSkeleton = fighter->look;
    if (!fighter->otherLook.empty())
    {
        figure->characterMode = ::CharacterMode::Random;
        figure->multipleCharacterData = BothOf(*fighter);
        figure->SetMultipleCharacter(type);
    }
    return object;
}

std::string GUICharacter::IconOf(WeaponType weapon)
{
    return "weapon-icon/" + std::to_string(static_cast<int32_t>(weapon));
}

std::string GUICharacter::IconAtlasOf(WeaponType weapon)
{
    return "weapon-icons/" + std::to_string(static_cast<int32_t>(weapon));
}

std::string GUICharacter::WeaponTextKey(WeaponType weapon, std::string_view what)
{
    return ("weapon." + LowerCase(std::string(EnumName(weapon))) + ".").append(what);
}

SkeletonAnimation* GUICharacter::DefaultAvatar()
{
    static Ref<SkeletonAnimation> avatar;
    if (!avatar)
    {
        SceneObject* object = SceneObject::CreateTemplate("Avatar");
        object->SetLayer(Layer::UI);
        avatar = object->Add<SkeletonAnimation>();
        avatar->sortingLayer = SortingLayer::GUI_elements;
        avatar->usesUnscaledTime = true;
        avatar->defaultAnimation = "idle";
    }
    return avatar;
}

// ---- Fighters with two looks ----

void GUICharacter::RandomizeMultipleCharacter()
{
    float total = 0;
    for (const MultipleCharacterInfo& variant : multipleCharacterData)
        total += static_cast<float>(variant.multipleCharacterWeight);
    if (total <= 0)
        return;

    const float drawn = Random::Game.UnitInclusive();
    float passed = 0;
    for (const MultipleCharacterInfo& variant : multipleCharacterData)
    {
        passed += static_cast<float>(variant.multipleCharacterWeight);
        if (passed / total < drawn)
            continue;
        currentMultipleCharacterInfo = variant;
        currentType = variant.multipleCharacterType;
        return;
    }
}

void GUICharacter::SetMultipleCharacter(CharacterNameType type, std::string_view look)
{
    const auto variant = std::ranges::find_if(multipleCharacterData, [=](const MultipleCharacterInfo& candidate) {
        return candidate.multipleCharacterType == type && (look.empty() || candidate.multipleDataAssetSkeleton == look);
    });
    if (variant == multipleCharacterData.end())
        return;
    currentMultipleCharacterInfo = *variant;
    currentType = type;
}
