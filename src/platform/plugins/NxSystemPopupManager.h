#pragma once

#include "engine/Action.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <map>

// A notice in the device's own style, with one button.
class NxSystemPopupManager : public NxAndroidJavaSingletone<NxSystemPopupManager>
{
public:
    // The texts may be keys of the game's texts. The callback hears when the notice is closed.
    static void ShowPopUp(const std::string& title, const std::string& message, const std::string& buttonTitle,
                          Action<> callback = nullptr);

    // From the plug-in
    static void PopUpManagerCallback(const std::string& callbackName);

private:
    static inline std::map<std::string, Action<>> sendersCallback; // by a name that nothing else has
};
