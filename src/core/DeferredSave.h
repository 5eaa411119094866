#pragma once

#include "core/SingletonComponent.h"

// Writes the preferences some time after a request. No other code may schedule a method for this object, since Write()
// would unschedule it.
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
