#pragma once

#include "engine/Material.h"
#include "ui/Tweener.h"

// Changes one number of its renderer's material, for this renderer alone.
class TweenMaterialTransparency : public Tweener
{
public:
    static TweenMaterialTransparency* SetTransparency(SceneObject* object, float transparency, float duration);

    float endTransparency = 1, beginTransparency = 0;
    std::string shaderTransparencyId = "_Transparency"; // the material's input

    Material* TargetMaterial() const; // empty without a renderer
    float CurrentTransparency() const;
    void SetCurrentTransparency(float value);

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenMaterialTransparency, endTransparency, beginTransparency, shaderTransparencyId)
};
