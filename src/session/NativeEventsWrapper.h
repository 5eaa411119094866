#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// Hears when the device runs short of memory, and gives back what nobody uses now.
class NativeEventsWrapper : public SingletonComponent<NativeEventsWrapper>
{
public:
    static inline Event<> OnApplicationDidReceiveMemoryWarning;

    void OnEnable() override;
    void ReceiveMemoryWarning();
    void UnloadUnusedAssets();

private:
    REFLECT_IN_SOURCE(NativeEventsWrapper)
};
