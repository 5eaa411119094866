#pragma once

#include "core/SingletonComponent.h"

// Milestones for an attribution service. There is none: calls arrive and end here.
class AdjustManager : public SingletonComponent<AdjustManager>
{
public:
    void TrackMatchWin(int32_t /*wins*/) {}

private:
    REFLECT(AdjustManager)
};
