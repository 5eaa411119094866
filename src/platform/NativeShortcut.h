#pragma once

#include "platform/JSWrapper.h"

// Offers a shortcut to the game on the device's desktop, unless there is one.
class NativeShortcut : public Component, public IShortcutListener
{
public:
    void OnCreate() override { JSWrapper::inst()->AddShortcutListener(this); }
    void OnFirstFrame() override { JSWrapper::inst()->CheckShortcutInstalled(); }

    void OnShortcutCheckResult(bool shouldShowShortcut) override
    {
        if (Content)
            Content->SetActive(shouldShowShortcut);
    }
    void OnClickShortcutBtn() { JSWrapper::inst()->InstallShortcut(); }

    Ref<SceneObject> Content; // template value: shown if there is no shortcut yet

private:
    REFLECT(NativeShortcut, Content)
};
