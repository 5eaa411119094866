#pragma once

#include "engine/Component.h"

// The wounds that a finishing scene leaves. There are none yet.
class FatalityMask : public Component
{
    REFLECT(FatalityMask)
};
