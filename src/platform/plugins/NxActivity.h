#pragma once

#include "engine/Event.h"
#include "platform/native/NxAndroidJavaSingletone.h"

// The app's window on the device.
class NxActivity : public NxAndroidJavaSingletone<NxActivity>
{
public:
    static inline Event<bool> OnChangeVisibleState;

    static void SetDebugEnable(bool isEnabled) { CallStatic("NxActivitySetDebugEnable", isEnabled); }

    // Callback for the plug-in
    static void InvokeOnChangeVisibleState(bool isVisible) { OnChangeVisibleState(isVisible); }
};
