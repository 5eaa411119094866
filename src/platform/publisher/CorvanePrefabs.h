#pragma once

#include "engine/Component.h"

// The publisher's own templates, the same in all its games.
class CorvanePrefabs : public Component
{
public:
    static CorvanePrefabs* Instance(); // made when it is first asked for

    Ref<SceneObject> corvaneManagers; // below it the managers of the publisher's services

private:
    REFLECT(CorvanePrefabs, corvaneManagers)
};
