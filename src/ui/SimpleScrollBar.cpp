#include "ui/SimpleScrollBar.h"

#include "engine/SceneObject.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatUIScrollView.h"

#include <algorithm>

void SimpleScrollBar::OnEnable()
{
    ListenWhileEnabled(scrollView->OnContentPositionChange, &SimpleScrollBar::UpdatePosition);
}

void SimpleScrollBar::RepositionForCell(const LayoutCellInfo&)
{
    const Vector3 track = endTransform->Position() - beginTransform->Position();
    const float length = track.Length();
    const float thumb = barSprite->GetBounds().Size().x;
    scrollLength = length - thumb;
    directionVector = length > 0 ? track / length : Vector3{1, 0, 0};
    barHalfSize = thumb / 2;
    UpdatePosition();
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
    GetTransform()->SetPosition(beginTransform->Position() + directionVector * (barHalfSize + share * scrollLength));
}
