#pragma once

#include "engine/Component.h"

#include <string>

// A part of a billboard that can be tapped. A tap calls the method MethodName of `target`. The part needs a collider.
class SceneNativeAD : public Component
{
public:
    static void TouchAt(Vector3 point); // taps the foremost SceneNativeAD at this point, if any

    void OnClick();

    // Template values
    Ref<Component> target;
    std::string MethodName;

private:
    REFLECT(SceneNativeAD, target, MethodName)
};

// Not used at present.
class NativeAdClickHandler : public Component
{
public:
    void OnPointerDown() {}

private:
    REFLECT(NativeAdClickHandler)
};
