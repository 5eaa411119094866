#pragma once

#include "engine/Component.h"

// What a screen's rows and columns will be made of; none are laid out so yet.
class GUILayoutCell : public Component
{
    REFLECT(GUILayoutCell)
};
