#pragma once

#include "engine/Component.h"

class TweenScale;

// The curtain between two screens: it grows from the middle until it covers the view, and shrinks away again.
class TransitionPlane : public Component
{
public:
    static SceneObject* MakeTemplate();

    void Arrange(Vector2 viewSize);
    void ChangeTransitionScale(bool isTransitionAppear);
    bool IsTransitionPlaneOnScreen() const; // covers the view
    bool IsGone() const;

private:
    void Tweener_OnFinished(class ITweener*);

    // Template values
    Ref<TweenScale> transitionTweener;
    Ref<Transform> fit; // scales the curtain to the size of the view

    REFLECT(TransitionPlane, transitionTweener, fit)
};
