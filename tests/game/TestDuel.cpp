#include "TestDuel.h"

#include "duel/ArrowDragger.h"
#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "session/GameManager.h"
#include "session/ObjectsSpawner.h"
#include "weapons/WeaponGeneral.h"

#include <gtest/gtest.h>

// Steps the match as the running game does.
class TestDuel::Driver : public Component
{
public:
    void OnFixedStep() override
    {
        LevelsManager::Instance()->UpdateLevel(Clock::fixedStep);
        camera->UpdateCameraController(Clock::fixedStep);
    }
    void OnAfterFrame() override { LevelsManager::Instance()->UpdateLevelLocation(Clock::DeltaTime()); }

    Ref<CameraController> camera;
};

TestDuel::TestDuel(const Settings& settings)
{
    Log::SetQuiet(true);
    FrameLoop::Start({.hasWindow = false, .seed = settings.seed});
    Clock::SetTimeScale(1);

    auto* driver = SceneObject::Create("Driver")->Add<Driver>();
    driver->camera = Instantiate(CameraController::MakeTemplate())->Get<CameraController>();
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    spawner->SetFirstSelectedCharacter(settings.first);
    spawner->SetSecondSelectedCharacter(settings.second);
    LevelsManager::Instance()->CreateLevel(settings.mode, driver->camera);
    level = LevelsManager::Instance()->CurrentLevel();
}

TestDuel::~TestDuel() { FrameLoop::Stop(); }

void TestDuel::Run(Seconds time)
{
    for (float passed = 0; passed < time.seconds; passed += Clock::fixedStep)
        FrameLoop::Advance(Clock::fixedStep);
}

bool TestDuel::RunUntil(const std::function<bool()>& isTrue, Seconds longest)
{
    for (float passed = 0; passed < longest.seconds && !isTrue(); passed += Clock::fixedStep)
        FrameLoop::Advance(Clock::fixedStep);
    return isTrue();
}

void TestDuel::AwaitAim()
{
    ASSERT_TRUE(RunUntil([this] { return level->GetArrowDragger()->IsDraggingEnabled() && level->CurrentWeapon(); }));
}

void TestDuel::AwaitAimWith(WeaponType weapon)
{
    AwaitAim();
    level->RemoveWeapon(level->CurrentWeapon());
    level->CreateWeapon(weapon);
}

void TestDuel::Throw(float angle, float speed, bool autoActivation)
{
    Shooter().UserAimingActionDetected();
    Shooter().SetCurrentAngleAndVelocity({angle, speed, ShootType::None, autoActivation}, 1, false);
    level->GetArrowDragger()->SetIsDraggingEnabled(false);
    level->ReleaseWeapon();
    ASSERT_TRUE(RunUntil([this] { return level->IsWeaponReleased(); }, Seconds(3)));
}

void TestDuel::ThrowAt(Vector3 target, float angle)
{
    const Vector3 start = Shooter().WeaponReleasePosition(angle);
    Throw(angle, Weapon().GetShootingInfo(start, target, angle).velocity);
}
