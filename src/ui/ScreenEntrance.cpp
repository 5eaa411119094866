/*
 * Skips the first enabling, then on later ones puts the tweens of the object's GUIControl back to
 * their beginning before starting them with their delays.
 */
#include "ui/ScreenEntrance.h"

#include "engine/SceneObject.h"
#include "ui/GUIControl.h"
#include "ui/Tweener.h"

#include <utility>

void ScreenEntrance::OnEnable()
{
    if (!std::exchange(isBack, true))
        return; // the first entrance is started by GUIControl::Show()
    for (const GUIControl::TweenData& data : Owner()->Get<GUIControl>()->TweensData())
        if (data.tween)
        {
            data.tween->SetBeginStateImmediately();
            data.tween->SetEndState(data.showDelay);
        }
}
