#pragma once

#include "engine/Event.h"
#include "engine/Routine.h"
#include "fatalities/SceneProp.h"

// A locker that drops onto the victim, encloses him and then opens its door.
class Locker : public SceneProp
{
public:
    static constexpr std::string_view SPRITE_NAME_TO_CHANGE = "prop/locker_door_opened";

    Event<> OnCharacterHit, OnGroundStuck, OnCreak, OnOpenDoor;

    void ReadRow(TableRow& row) override;
    Routine Fall(Vector3 from, Vector3 to, float duration, float headHeight); // headHeight is measured from `to`

private:
    Routine OpenDoor();

    // Template values
    std::string closedDoorSprite;
    Vector2 door; // the hinge's lower end
    float doorTurn = -70, doorDuration = 0.6f; // degrees, seconds
    SortingLayer layerAfterDoorOpen = SortingLayer::UnderCharacter;
    Ref<Sprite> closedDoorMesh; // at the hinge

    REFLECT(Locker, closedDoorSprite, door, doorTurn, doorDuration, layerAfterDoorOpen, closedDoorMesh)
};
