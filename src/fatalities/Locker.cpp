#include "fatalities/Locker.h"

#include "engine/Clock.h"
#include "engine/ComponentNames.h"
#include "engine/Sprite.h"
#include "sound/AudioManager.h"

static const NamedComponent<Locker> ADDED;

void Locker::ReadRow(TableRow& row)
{
    SceneProp::ReadRow(row);
    SceneObject* hinge = SceneObject::CreateTemplate("Door", Owner());
    hinge->SetLocalPosition(door);
    closedDoorMesh = hinge->Add<Sprite>();
    closedDoorMesh->SetPicture("props", closedDoorSprite);
    closedDoorMesh->sortingLayer = SortingLayer::FX_Weapon_Front;
}

Routine Locker::Fall(Vector3 from, Vector3 to, float duration, float headHeight)
{
    bool hasHit = false;
    AudioManager::PlayAudioWithKey("satellite_flying");
    for (float time = 0; time < duration; time += Clock::DeltaTime())
    {
        const float share = time / duration;
        GetTransform()->SetPosition(Lerp(from, to, share * share));
        if (!hasHit && GetTransform()->Position().y < to.y + headHeight)
        {
            hasHit = true;
            OnCharacterHit();
        }
        co_await NextFrame();
    }
    GetTransform()->SetPosition(to);
    OnGroundStuck();
    AudioManager::PlayAudioWithKey("satellite_character_collision");
    OpenDoor();
}

Routine Locker::OpenDoor()
{
    constexpr float silence = 1; // seconds
    co_await Seconds(silence);
    AudioManager::PlayAudioWithKey("slingshot_fatality_door_creak");
    OnCreak();
    for (float time = 0; time < doorDuration; time += Clock::DeltaTime())
    {
        const float share = time / doorDuration;
        closedDoorMesh->GetTransform()->SetLocalEuler({0, doorTurn * share, 0});
        co_await NextFrame();
    }
    closedDoorMesh->GetTransform()->SetLocalEuler({});
    closedDoorMesh->SetPicture("props", SPRITE_NAME_TO_CHANGE);
    closedDoorMesh->sortingLayer = layerAfterDoorOpen;
    OnOpenDoor();
}
