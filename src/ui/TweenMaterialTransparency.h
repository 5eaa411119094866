#pragma once

#include "engine/Material.h"
#include "ui/Tweener.h"

// Changes one numeric input of its renderer's material, without affecting other renderers.
class TweenMaterialTransparency : public Tweener
{
public:
    static TweenMaterialTransparency* SetTransparency(SceneObject* object, float transparency, float duration);

    float endTransparency = 1, beginTransparency = 0;
    std::string shaderTransparencyId = "_Transparency"; // name of the changed input

    Material* TargetMaterial() const; // none if there is no renderer
    float CurrentTransparency() const;
    void SetCurrentTransparency(float value);

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenMaterialTransparency, endTransparency, beginTransparency, shaderTransparencyId)
};
