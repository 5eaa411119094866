#include "duel/LevelFatalities.h"

#include "core/GameType.h"
#include "core/Scheduler.h"
#include "duel/Mode.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"
#include "session/GameManager.h"

static const LevelTemplate ADDED(GameType::None, &LevelFatalities::MakeTemplate);
static const Mode::Adder ADDED(GameType::None, {.name = "preview"});

SceneObject* LevelFatalities::MakeTemplate()
{
    auto* level = SceneObject::CreateTemplate("Level")->Add<LevelFatalities>();
    return MakeDuelTemplate(level, "LevelFatalities", GameType::None);
}

void LevelFatalities::Init(ObjectsSpawner* spawner, CameraController* camera)
{
    constexpr float hardlyAlive = 2;
    Level::Init(spawner, camera);
    if (!characterSecond)
        return;
    characterSecond->SetIsAI(true);
    characterSecondStartPosition = characterSecond->GetTransform()->Position();
    if (characterSecond->Health() > hardlyAlive)
    {
        CollisionInfo hit;
        hit.damage = characterSecond->Health() + hardlyAlive;
        hit.isDontApplyRagdoll = true;
        characterSecond->ApplyDamage(hit);
        characterSecond->RestoreViveze();
        characterSecond->SetAnimation(0, "finish_him", true);
    }
    activeCharacter = characterSecond;
}

void LevelFatalities::SwitchActiveViveze()
{
    Level::SwitchActiveViveze();
    characterSecond->UpdatePosition(characterSecondStartPosition);
}

void LevelFatalities::EnableDragging()
{
    Scheduler::Instance()->CallMethodWithDelay(this, [this] { Shoot(); }, 1);
}

void LevelFatalities::Shoot()
{
    constexpr float speed = 2500; // units/s: the weapon flies nearly straight
    const Vector3 way = characterSecond->GetTransform()->Position() - characterFirst->GetTransform()->Position();
    activeCharacter->SetCurrentAngleAndVelocity({way.XY().Angle(), speed, ShootType::None, false}, 1, true);
    Scheduler::Instance()->CallMethodWithDelay(this, [this] { ReleaseWeapon(); }, 1);
}

void LevelFatalities::EndLevel(Character*) { GameManager::Instance()->StartTutorialMatch(); }
