#pragma once

#include "engine/Event.h"
#include "engine/Reflect.h"

// The sound of a click.
ENUM(UISoundType, None = 1, Button = 2, OkButton = 3, CancelButton = 4, ForwardButton = 5, BackButton = 6,
     MenuButton = 7, PlayButton = 8, PauseButton = 9, SkipButton = 10)

// Base class of items that can be clicked. AudioManager listens to OnStaticClick and plays the sounds.
class UISounds
{
public:
    static inline Event<UISoundType> OnStaticClick; // sent for a click on any item
};
