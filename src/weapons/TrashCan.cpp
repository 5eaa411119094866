#include "weapons/TrashCan.h"

#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"
#include "weapons/EmissionTrashCan.h"

static const NamedComponent<TrashCan> ADDED;

void TrashCan::OnCollisionEnter(const Collision& collision)
{
    WeaponGeneral::OnCollisionEnter(collision);
    if (CharacterBase::IsGroundCollision(collision))
    {
        if (!isFirstCollision)
        {
            EmitObjects();
            RemoveAllActivations();
            LeaveWithCamera(secondsCameraMove);
        }
        AudioManager::PlayAudioWithKey("trash_can_ground_hit_2");
    }
    isFirstCollision = true;
}

void TrashCan::EmitObjects()
{
    const Vector2 flight = CachedRigidbody()->Velocity().XY();
    if (auto* emission = Owner()->Get<EmissionTrashCan>())
        emission->EmitObjects(level, GetTransform()->Position() + Vector3(0, weaponsEmissionPosition), flight.Angle(),
                              flight.Length());
}

Routine TrashCan::LeaveWithCamera(float delay)
{
    constexpr float duration = 3; // seconds
    const Ref<Character> shooter = level->ActiveCharacter();
    co_await Seconds(delay);
    if (shooter && level->ActiveCharacter() == shooter)
        level->UnfollowWeaponWithVelocity({}, duration);
}
