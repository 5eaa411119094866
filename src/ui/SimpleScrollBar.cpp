/*
 * Turns the scroll view's content offset into a share from 0 to 1 and places the thumb's centre at
 * that share of its way. This runs when the content moves or the cell is laid out.
 */
#include "ui/SimpleScrollBar.h"

#include "engine/Renderer.h"
#include "engine/SceneObject.h"
#include "render/FlatUIScrollView.h"

#include <algorithm>

void SimpleScrollBar::OnEnable()
{
    ListenWhileEnabled(scrollView->OnContentPositionChange, &SimpleScrollBar::UpdatePosition);
}

void SimpleScrollBar::UpdatePosition()
{
    const Vector3 content = scrollView->contentContainer->LocalPosition();
    float offset = 0;
    if (scrollView->scrollDirection == ScrollDirection::Vertical)
        offset = -content.y;
    else if (scrollView->scrollDirection == ScrollDirection::Horizontal)
        offset = -content.x;
    const float share = scrollView->contentLength > 0
                            ? std::clamp((isInversed ? -offset : offset) / scrollView->contentLength, 0.0f, 1.0f)
                            : 0;

    const Vector3 track = endTransform->Position() - beginTransform->Position();
    const float length = track.Length();
    const Vector3 directionVector = length > 0 ? track / length : Vector3{1, 0, 0};
    const float thumb = barSprite->LocalBounds().Size().x * barSprite->GetTransform()->World().right.Length();
    // The centre stays half a thumb inside both ends: with a track of 200 and a thumb of 40 it
    // goes from 20 to 180.
    GetTransform()->SetPosition(beginTransform->Position() + directionVector * (thumb / 2 + share * (length - thumb)));
}
