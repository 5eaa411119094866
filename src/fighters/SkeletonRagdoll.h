#pragma once

#include "engine/Physics.h"
#include "engine/Routine.h"

#include <string>
#include <vector>

struct Bone;
class SkeletonAnimation;

// Hands a skeleton over to physics: one body per bone, joined by hinges, whose places are written back into the bones
// after each update of the skeleton, until it is removed.
class SkeletonRagdoll : public Component
{
public:
    void OnFirstFrame() override;
    void OnFixedStep() override;
    void OnDestroy() override;

    void Apply();
    void Remove();

    bool IsActive() const { return isActive; }
    RigidBody* RootRigidbody() const { return rootRigidbody; }
    std::vector<RigidBody*> GetRigidbodyArray() const; // in the order of creation, parents first
    RigidBody* GetRigidbody(const std::string& boneName) const; // none for a stop bone or while it isn't active
    Vector3 RootOffset() const { return rootOffset; }
    Vector3 EstimatedSkeletonPosition() const; // where the skeleton would stand with its body there

    // Moves the skeleton's object to a place; the bodies stay where they are.
    void SetSkeletonPosition(Vector3 worldPosition);

    // How much of the bodies' pose is written into the bones, 0 to 1.
    float Mix() const { return mix; }
    void SetMix(float value) { mix = value; }
    Routine SmoothMix(float target, float duration);

    int32_t ColliderLayer() const { return colliderLayer; }
    void SetColliderLayer(int32_t layer) { colliderLayer = layer; } // of the next Apply
    bool UseGravity() const { return useGravity; }
    void SetUseGravity(bool value) { useGravity = value; }

    std::string startingBoneName;
    std::vector<std::string> stopBoneNames; // these and all below them get no body
    bool applyOnStart = false;
    bool pinStartBone = false;
    bool enableJointCollision = false;
    float thickness = 0.125f;  // of a bone without an outline
    float rotationLimit = 20;  // degrees to either side of the pose at the start
    std::vector<std::string> boneNamesWithoutRotationLimit;
    float rootMass = 20;
    float massFalloffFactor = 0.4f; // from one body to the next
    float friction = 0.6f;
    float bounciness = 0;

private:
    struct BoneBody
    {
        std::string boneName; // the skeleton may be swapped while it lies
        Ref<SceneObject> object;
        Ref<RigidBody> body;
        size_t parent; // in the table; the starting bone's is itself
    };

    Routine ApplyAfterAFrame();
    void PlaceRoot(const Bone& start) const;
    void CreateBody(const Bone& bone, size_t parent);
    void AddColliders(SceneObject& object, const Bone& bone) const;
    void JoinToParent(const BoneBody& part);
    void SkeletonAnimation_OnWorldUpdated(SkeletonAnimation*);
    void WriteBone(Bone& bone, const BoneBody& part) const;

    bool IsLeftToItself() const;
    void UpdateCalm(Vector3 velocity);
    void CalmDown(const std::vector<RigidBody*>& bodies) const;
    void Topple(const std::vector<RigidBody*>& bodies, Vector3 velocity);

    int32_t colliderLayer = 0;
    float mix = 1;
    bool useGravity = true;

    bool isActive = false;
    Ref<SkeletonAnimation> skeletonAnim;
    std::vector<BoneBody> boneTable; // parents first
    Ref<RigidBody> rootRigidbody;
    Ref<SceneObject> ragdollRoot; // stands for the starting bone's parent
    Vector3 rootOffset;

    // Coming to rest
    Vector3 lastVelocity; // of the whole
    float calmTime = 0;   // seconds on the ground since the last blow
    float quietTime = 0;  // seconds of hardly moving

    REFLECT_IN_SOURCE(SkeletonRagdoll)
};
