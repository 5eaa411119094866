#include "duel/LunarRover.h"

#include "core/Scheduler.h"
#include "engine/Skeleton.h"
#include "render/EffectSpawner.h"

SceneObject* LunarRover::MakeTemplate()
{
    SceneObject* object = SceneObject::CreateTemplate("LunarRover");
    auto* skeleton = object->Add<SkeletonAnimation>();
    skeleton->skinName = "actors/lunar_rover";
    skeleton->defaultAnimation = "idle";
    auto* rover = object->Add<LunarRover>();
    rover->lunarRoverAnimation = skeleton;

    auto* body = SceneObject::CreateTemplate("Body", object)->Add<BoneFollower>();
    body->Follow(skeleton, "body");
    const auto addDust = [body](Vector2 wheel, std::string_view effect) {
        auto* spawner = SceneObject::CreateTemplate("Dust", body->Owner())->Add<EffectSpawner>();
        spawner->GetTransform()->SetLocalPosition(wheel);
        spawner->effect = AssetLink("effects/" + std::string(effect));
        spawner->effect.Load(); // loaded now, so that the match reads no files
        return spawner;
    };
    // Dust rises behind the rover: from the left wheel while it drives to the right.
    rover->dustEffectSpawnerRight = addDust({-44, -16}, "LocationSpaceRoverDustRight");
    rover->dustEffectSpawnerLeft = addDust({44, -16}, "LocationSpaceRoverDustLeft");
    return object;
}

// Appears a moment later, without dust.
void LunarRover::OnCreate()
{
    Owner()->SetActive(false);
    Scheduler::Instance()->CallMethodWithDelay(
        this,
        [this] {
            Owner()->SetActive(true);
            RaiseDust(false, false);
        },
        0);
}

void LunarRover::OnEnable()
{
    ListenWhileEnabled(lunarRoverAnimation->State().OnEvent, &LunarRover::Animation_OnEvent);
}

void LunarRover::Animation_OnEvent(int32_t, const EventData* event)
{
    if (event->name == "Start_right")
        RaiseDust(false, true);
    else if (event->name == "Start_left")
        RaiseDust(true, false);
    else if (event->name == "Stop_right" || event->name == "Stop_left")
        RaiseDust(false, false);
}

void LunarRover::RaiseDust(bool isLeft, bool isRight)
{
    if (dustEffectSpawnerLeft)
        dustEffectSpawnerLeft->Owner()->SetActive(isLeft);
    if (dustEffectSpawnerRight)
        dustEffectSpawnerRight->Owner()->SetActive(isRight);
}
