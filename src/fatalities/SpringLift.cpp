#include "fatalities/SpringLift.h"

#include "engine/SceneObject.h"
#include "fighters/CharacterBase.h"

SpringLift* SpringLift::Hang(CharacterBase* victim, Transform* parent, Vector3 offset,
                             std::array<RigidBody*, 2> anchors)
{
    RigidBody* root = victim->RootRigidBody();
    if (!root)
        return nullptr;
    auto* lift = SceneObject::Create("SpringLift", parent)->Add<SpringLift>();
    lift->GetTransform()->SetPosition(root->GetTransform()->Position());
    lift->GetTransform()->SetEuler({});
    for (size_t i = 0; i < anchors.size(); i++)
    {
        if (!anchors[i])
        {
            anchors[i] = SceneObject::Create("Anchor", lift->GetTransform())->Add<RigidBody>();
            anchors[i]->SetKinematic(true);
        }
        lift->springs[i] = root->Owner()->Add<SpringJoint>();
        lift->springs[i]->SetSpring(i == 0 ? 2 * springValue : springValue);
        lift->springs[i]->Connect(anchors[i], i == 0 ? offset : Vector3(), {});
    }
    return lift;
}

void SpringLift::Rise(float way)
{
    risen += way;
    GetTransform()->SetPosition(GetTransform()->Position() + Vector3(0, way));
}

void SpringLift::OnDestroy()
{
    for (const Ref<SpringJoint>& spring : springs)
        if (spring)
            spring->Destroy();
}
