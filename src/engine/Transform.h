#pragma once

#include "engine/Maths.h"
#include "engine/Ref.h"

class SceneObject;

// A place in the world and in the hierarchy. Facing left is a half turn about y. Moving a parent carries what is below
// it, physics bodies included.
class Transform : public Referable
{
public:
    ~Transform() override
    {
        if (blendIndex >= 0)
            LeaveBlend();
    }

    SceneObject* Object(); // every transform is a scene object's
    const SceneObject* Object() const;

    Vector3 LocalPosition() const { return localPosition; }
    Quaternion LocalRotation() const { return localRotation; }
    Vector3 LocalEuler() const { return localRotation.ToEuler(); }
    Vector3 LocalScale() const { return localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEuler(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const { return World().origin; }
    const Quaternion& Rotation() const
    {
        if (isRotationStale)
            UpdateRotation();
        return worldRotation;
    }
    Vector3 Euler() const { return Rotation().ToEuler(); }
    Vector3 WorldScale() const; // of the axes' lengths; a parent's shear is lost
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);
    void SetEuler(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }

    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    // Turns about z until x points along the direction, also when it points straight back.
    void SetRight(Vector3 direction);

    const Matrix& World() const // from local to world
    {
        if (isWorldStale)
            UpdateWorld();
        return world;
    }
    Vector3 ToWorld(Vector3 localPoint) const { return World().Point(localPoint); }
    Vector3 ToLocal(Vector3 worldPoint) const { return World().Inverse().Point(worldPoint); }

    // Hierarchy. No parent means the top of the scene.
    Transform* Parent() const { return parent; }
    void SetParent(Transform* newParent, bool keepWorldPlace = true);
    bool IsBelow(const Transform* ancestor) const; // itself included
    size_t ChildCount() const { return children.count; }
    Transform* Child(size_t index) const;
    Transform* FirstChild() const { return children.first; }
    Transform* NextSibling() const { return nextSibling; }
    size_t SiblingIndex() const;
    void SetAsFirstSibling();
    void SetAsLastSibling();

    // True after any move of it or of a parent, until cleared.
    bool HasChanged() const { return hasChanged; }
    void ClearChanged()
    {
        World(); // the next move must come down to it
        hasChanged = false;
    }

    // Drawing blends the last two steps' places of what moves in steps (bodies, bones, the camera). A jump of more than
    // 180 units or 1.5 radians in a step isn't blended, nor is the step after SkipBlend().
    void SkipBlend() { skipsBlend = true; }

protected:
    Transform() = default;

private:
    friend class Scene;
    friend class SceneObject;
    friend class StepBlend;
    friend class TreeCopy;

    struct Siblings
    {
        Transform* first = nullptr;
        Transform* last = nullptr;
        uint32_t count = 0;
    };
    static Siblings sceneRoots, templateRoots;
    Siblings& OwnSiblings(); // the list that it stands in

    void LeaveBlend();
    void UpdateWorld() const;
    void UpdateRotation() const;
    void MarkMoved(); // this and all below
    void MarkStale() const; // the same for drawing, which is no move
    void Link(Transform* newParent, Transform* before = nullptr); // last unless before a sibling
    void Unlink();

    Transform* parent = nullptr;
    Transform* previousSibling = nullptr;
    Transform* nextSibling = nullptr;
    Siblings children;

    int32_t blendIndex = -1; // in StepBlend's list
    mutable bool isWorldStale = true, isRotationStale = true;
    mutable bool isMarked = true; // with all below, since the last move: nobody has asked for a place meanwhile
    bool hasChanged = true;
    bool skipsBlend = false;

    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale = Vector3::One();
    mutable Matrix world;
    mutable Quaternion worldRotation;
};
