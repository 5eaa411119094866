#pragma once

#include "engine/Action.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <map>

// A notice in the device's own style, with one button.
class NxSystemPopupManager : public NxAndroidJavaSingletone<NxSystemPopupManager>
{
public:
    // Each text can also be a translation key. The callback is called when the notice is closed.
    static void ShowPopUp(const std::string& title, const std::string& message, const std::string& buttonTitle,
                          Action<> callback = nullptr);

    // Callback for the plug-in
    static void PopUpManagerCallback(const std::string& callbackName);

private:
    static inline std::map<std::string, Action<>> sendersCallback; // by a unique name
};
