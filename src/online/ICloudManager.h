#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// A second store for progress, on devices that have one. These have none.
class ICloudManager : public SingletonComponent<ICloudManager>
{
public:
    static inline Event<> OnProgressDownloaded;

    void SaveProgressToICloud() {}

private:
    REFLECT(ICloudManager)
};
