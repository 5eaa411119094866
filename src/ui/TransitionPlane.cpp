#include "ui/TransitionPlane.h"

#include "engine/Layers.h"
#include "engine/SceneObject.h"
#include "engine/Sprite.h"
#include "ui/TweenScale.h"

constexpr float discRadius = 128; // interface pixels, in the picture "ui/halo"

static SceneObject* NewPart(std::string_view name, Transform* parent = nullptr)
{
    SceneObject* part = SceneObject::CreateTemplate(name, parent);
    part->SetLayer(Layer::UI);
    return part;
}

static void AddDisc(SceneObject* parent, float scale, const Color& color, int32_t order)
{
    auto* disc = NewPart("Disc", parent)->Add<Sprite>();
    disc->SetPicture("interface", "ui/halo");
    disc->color = color;
    disc->sortingLayer = SortingLayer::Overlayer;
    disc->sortingOrder = order;
    disc->GetTransform()->SetLocalScale({scale, scale, 1});
}

SceneObject* TransitionPlane::MakeTemplate()
{
    constexpr int32_t overPopups = 30000;
    constexpr float rim = 1.12f;

    auto* plane = NewPart("TransitionPlane")->Add<TransitionPlane>();
    SceneObject* fit = NewPart("Fit", plane->GetTransform());
    SceneObject* discs = NewPart("Discs", fit);
    AddDisc(discs, rim, Color::FromHex(0xffc93c), overPopups);
    AddDisc(discs, 1, Color::FromHex(0x5a35b0), overPopups + 1);
    plane->fit = fit;

    auto* tween = discs->Add<TweenScale>();
    tween->beginScale = {0, 0, 1};
    tween->endScale = Vector3::One();
    tween->duration = 0.25f;
    tween->method = Method::EaseInOut;
    tween->shouldSetBeginStateAtStart = true;
    plane->transitionTweener = tween;
    return plane->Owner();
}

void TransitionPlane::Arrange(Vector2 viewSize)
{
    constexpr float spare = 1.04f;
    const float scale = viewSize.Length() / 2 / discRadius * spare;
    fit->SetLocalPosition(viewSize / 2);
    fit->SetLocalScale({scale, scale, 1});
}

bool TransitionPlane::IsTransitionPlaneOnScreen() const { return transitionTweener->Factor() >= 1; }
bool TransitionPlane::IsGone() const { return transitionTweener->IsBeginStateSet(); }

void TransitionPlane::ChangeTransitionScale(bool isTransitionAppear)
{
    fit->Object()->SetActive(true);
    if (isTransitionAppear)
        transitionTweener->SetEndState();
    else
        transitionTweener->SetBeginState(0, {this, &TransitionPlane::Tweener_OnFinished});
}

void TransitionPlane::Tweener_OnFinished(ITweener*) { fit->Object()->SetActive(false); }
