#include "fighters/GroundShadow.h"

#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/Graphics.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "fighters/CharacterBase.h"

#include <algorithm>

void GroundShadow::AddTo(CharacterBase* character)
{
    SceneObject* object = SceneObject::CreateTemplate("GroundShadow", character->GetTransform());
    auto* shadow = object->Add<GroundShadow>();
    shadow->character = character;
    shadow->sprite = object->Add<Sprite>();
    shadow->sprite->SetPicture("effects", "effect/shadow");
    shadow->sprite->sortingLayer = SortingLayer::UnderCharacter;
    shadow->sprite->sortingOrder = -10; // below pools of acid
}

static bool IsSeen(const CharacterBase& character)
{
    const SkeletonAnimation* skeleton = character.GetSkeletonAnimation();
    return skeleton->Owner()->IsActive() && skeleton->isVisible;
}

void GroundShadow::OnEnable()
{
    ListenWhileEnabled(Graphics::OnBeforeDrawing, &GroundShadow::Graphics_OnBeforeDrawing);
}

void GroundShadow::Graphics_OnBeforeDrawing()
{
    constexpr float goneAt = 600;    // units: the shadow is gone when the body is this high above the floor
    constexpr float halfWidth = 40;  // units to each side, over which the floor's slope is measured
    const Level* level = character ? character->GetLevel() : nullptr;
    Location* location = level ? level->Location() : nullptr;
    const Transform* body = character && IsSeen(*character) ? character->BodyTransform() : nullptr;
    sprite->isVisible = location && body;
    if (!sprite->isVisible)
        return;

    const Vector3 place = body->Position();
    const Vector3 left = location->GetPositionOnFloor(place.x - halfWidth);
    const Vector3 right = location->GetPositionOnFloor(place.x + halfWidth);
    const Vector3 floor = location->GetPositionOnFloor(place.x);
    const float nearness = std::clamp(1 - (place.y - floor.y) / goneAt, 0.0f, 1.0f);
    GetTransform()->SetPosition({place.x, floor.y - 2, 0});
    GetTransform()->SetRotation(Quaternion::AboutZ((right - left).XY().Angle()));
    GetTransform()->SetLocalScale({0.6f + 0.5f * nearness, 1, 1});
    sprite->color = Color::White().WithAlpha(nearness);
}
