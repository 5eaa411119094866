#pragma once

#include "engine/Component.h"

// A screen that comes back after others lets its parts come in as they did when it was first shown: the way out has
// left them aside.
class ScreenEntrance : public Component
{
public:
    void OnEnable() override;

private:
    bool isBack = false;

    REFLECT(ScreenEntrance)
};
