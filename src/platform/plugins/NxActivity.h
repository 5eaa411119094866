#pragma once

#include "engine/Event.h"
#include "platform/native/NxAndroidJavaSingletone.h"

// The app's window, as the device manages it.
class NxActivity : public NxAndroidJavaSingletone<NxActivity>
{
public:
    static inline Event<bool> OnChangeVisibleState;

    static void SetDebugEnable(bool isEnabled) { CallStatic("NxActivitySetDebugEnable", isEnabled); }

    // From the plug-in
    static void InvokeOnChangeVisibleState(bool isVisible) { OnChangeVisibleState(isVisible); }
};
