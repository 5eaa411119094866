#pragma once

#include "render/ITweenColor.h"
#include "ui/Tweener.h"

struct ChanelMask
{
    bool r = true, g = true, b = true, a = true;

    REFLECT_IN_SOURCE(ChanelMask)
};

// Changes the colour of a sprite, a text, a mesh or an ITweenColor.
class TweenColor : public Tweener
{
public:
    static TweenColor* SetColor(SceneObject* object, const Color& color, float duration);

    ChanelMask useChanelMask; // the channels that change
    Color beginColor{1, 1, 1, 0}, endColor;
    Event<> OnColorChanged;

    SceneObject* Target() const;
    void SetTarget(SceneObject* object) { target = object; }
    std::string TargetName() const override;
    Color CurrentColor() const; // black if the target has no colour
    void SetCurrentColor(const Color& color);
    bool IsOnlyAlphaTween() const;

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    Ref<SceneObject> target; // none: its own object

    REFLECT_IN_SOURCE(TweenColor)
};
