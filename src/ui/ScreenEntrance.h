#pragma once

#include "engine/Component.h"

// Repeats the entrance of a screen's parts when the hidden screen is shown again.
class ScreenEntrance : public Component
{
public:
    void OnEnable() override;

private:
    bool isBack = false;

    REFLECT(ScreenEntrance)
};
