#pragma once

#include "core/SingletonComponent.h"

// The chain of gifts. There are none yet.
class GiftManager : public SingletonComponent<GiftManager>
{
    REFLECT(GiftManager)
};
