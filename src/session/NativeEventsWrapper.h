#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// When the device runs short of memory, this raises an event and unloads unused pictures.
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
