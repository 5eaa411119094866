#include "core/GUI.h"
#include "duel/Level.h"
#include "fatalities/FatalityManager.h"
#include "fighters/Character.h"
#include "render/ResourceManager.h"
#include "weapons/WeaponGeneral.h"

// The match's buttons in the debug overlay.

static void UnloadResources()
{
    ResourceManager* resources = ResourceManager::Instance();
    resources->UnloadEachCharacterSpriteCollections({});
    resources->UnloadGeneralSpriteCollections();
    resources->UnloadSkeletonSpriteCollections(0);
}

void Level::CustomGUI_OnDebugGUI()
{
    constexpr float size = 100; // pixels
    if (GUI::Button({0, size, size, size}, "EndLevel"))
        OnCharacterDead(activeCharacter);
    if (GUI::Button({0, 2 * size, size, size}, "Fatality"))
        DebugFatality();
    if (GUI::Button({0, 4 * size, size, size}, "UnloadResources"))
        UnloadResources();
}

void Level::DebugFatality()
{
    Character* victim = InactiveViveze();
    if (!victim || !victim->FatalityManager() || !currentWeapon)
        return;
    cameraController->StartBlur();
    CollisionInfo blow;
    blow.otherCollider = victim->HeadCollider();
    blow.position = GetTransform()->Position();
    blow.fatality = currentWeapon->WeaponType();
    victim->FatalityManager()->StartFatality(blow);
}
