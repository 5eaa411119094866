#pragma once

#include "engine/Component.h"

#include <string>

// What a tap on an ad in the scenery does: it calls a method of the ad's panel. Its object has the collider.
class SceneNativeAD : public Component
{
public:
    static void TouchAt(Vector3 point); // the one in front there, if any

    void OnClick();

    // Template values
    Ref<Component> target;
    std::string MethodName;

private:
    REFLECT(SceneNativeAD, target, MethodName)
};

// Keeps a touch on an ad from what lies behind it.
class NativeAdClickHandler : public Component
{
public:
    void OnPointerDown() {}

private:
    REFLECT(NativeAdClickHandler)
};
