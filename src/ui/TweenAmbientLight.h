#pragma once

#include "ui/Tweener.h"

// Changes the light on the scene's models.
class TweenAmbientLight : public Tweener
{
public:
    static TweenAmbientLight* SetGlobalAmbientColor(SceneObject* object, const Color& color, float duration);

    Color beginColor, endColor;

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenAmbientLight, beginColor, endColor)
};
