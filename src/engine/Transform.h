#pragma once

#include "engine/Maths.h"
#include "engine/Ref.h"

class SceneObject;

// The place of a scene object in the world and in the hierarchy. If code moves a parent, everything below moves too,
// physics bodies included.
class Transform : public Referable
{
public:
    ~Transform() override
    {
        if (blendIndex >= 0)
            LeaveBlend();
    }

    SceneObject* Object(); // every transform belongs to a scene object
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
    Vector3 WorldScale() const; // the lengths of the axes in the world; skewing by parents is lost
    void SetPosition(Vector3 position);
    void SetRotation(const Quaternion& rotation);
    void SetEuler(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }

    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    // Sets a rotation about z alone that makes the x axis point in `direction`.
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
    bool IsBelow(const Transform* ancestor) const; // also true for itself
    size_t ChildCount() const { return children.count; }
    Transform* Child(size_t index) const;
    Transform* FirstChild() const { return children.first; }
    Transform* NextSibling() const { return nextSibling; }
    size_t SiblingIndex() const;
    void SetAsFirstSibling();
    void SetAsLastSibling();

    // True after any move of this transform or of a parent, until ClearChanged().
    bool HasChanged() const { return hasChanged; }
    void ClearChanged()
    {
        World(); // clears isMarked, so that the next move sets hasChanged again
        hasChanged = false;
    }

    // Until the next fixed step, the object is drawn exactly at its place, without StepBlend's smoothing.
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
    Siblings& OwnSiblings(); // the list of its siblings, itself included

    void LeaveBlend();
    void UpdateWorld() const;
    void UpdateRotation() const;
    void MarkMoved(); // this and all below
    void MarkStale() const; // the same for a move that is only for drawing: doesn't set hasChanged
    void Link(Transform* newParent, Transform* before = nullptr); // as the last child unless `before` is given
    void Unlink();

    Transform* parent = nullptr;
    Transform* previousSibling = nullptr;
    Transform* nextSibling = nullptr;
    Siblings children;

    int32_t blendIndex = -1; // in StepBlend's list; -1: not there
    mutable bool isWorldStale = true, isRotationStale = true;
    mutable bool isMarked = true; // this and all below are already marked as moved, so MarkMoved can stop here
    bool hasChanged = true;
    bool skipsBlend = false;

    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale = Vector3::One();
    mutable Matrix world;
    mutable Quaternion worldRotation;
};
