#pragma once

#include "core/SingletonComponent.h"

// The write of the preferences that waits for its time. It is the only one to schedule anything for itself.
class DeferredSave : public SingletonComponent<DeferredSave>
{
public:
    void Request();
    void RequestAfterFrame() { isWantedAfterFrame = true; }

    void OnAfterFrame() override;

private:
    void Write();
    void TaskHasLeft();

    bool isTaskLeaving = false, isRequestedAgain = false;
    bool isWantedAfterFrame = false;

    REFLECT(DeferredSave)
};
