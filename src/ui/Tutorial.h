#pragma once

#include "engine/Event.h"

// A hint that shows the player what to do.
class Tutorial
{
public:
    static inline Event<> OnTutorialWillAppear;
};
