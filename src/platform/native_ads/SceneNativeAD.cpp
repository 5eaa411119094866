#include "platform/native_ads/SceneNativeAD.h"

#include "engine/Layers.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"

void SceneNativeAD::TouchAt(Vector3 point)
{
    constexpr float fingertip = 1; // unit
    const PhysicsQuery query{.layers = Layer::MaskOf(Layer::IgnoreCollisions), .hitsTriggers = true};
    SceneNativeAD* front = nullptr;
    for (const Collider* collider : Physics::OverlapSphere(point, fingertip, query))
        if (auto* ad = collider->Owner()->Get<SceneNativeAD>();
            ad && (!front || ad->GetTransform()->Position().z < front->GetTransform()->Position().z))
            front = ad;
    if (front)
        front->OnClick();
}

void SceneNativeAD::OnClick()
{
    if (target)
        target->CallMethod(MethodName);
}
