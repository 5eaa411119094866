#include "engine/Transform.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/StepBlend.h"

Transform::Siblings Transform::sceneRoots, Transform::templateRoots;

void Transform::LeaveBlend() { StepBlend::Forget(this); }

void Transform::SetLocalPosition(Vector3 position)
{
    if (position == localPosition)
        return;
    localPosition = position;
    MarkMoved();
}

void Transform::SetLocalRotation(const Quaternion& rotation)
{
    if (rotation == localRotation)
        return;
    localRotation = rotation;
    MarkMoved();
}

void Transform::SetLocalScale(Vector3 scale)
{
    if (scale == localScale)
        return;
    localScale = scale;
    MarkMoved();
}

Vector3 Transform::WorldScale() const
{
    const Matrix& m = World();
    return {m.right.Length(), m.up.Length(), m.forward.Length()};
}

void Transform::SetPosition(Vector3 position) { SetLocalPosition(parent ? parent->ToLocal(position) : position); }

void Transform::SetRotation(const Quaternion& rotation)
{
    SetLocalRotation(parent ? (parent->Rotation().Inverse() * rotation).Normalized() : rotation);
}

void Transform::SetRight(Vector3 direction)
{
    if (direction.XY() != Vector2())
        SetRotation(Quaternion::AboutZ(direction.XY().Angle()));
}

void Transform::UpdateWorld() const
{
    const Matrix local = Matrix::From(localPosition, localRotation, localScale);
    world = parent ? parent->World() * local : local;
    isWorldStale = isMarked = false;
}

void Transform::UpdateRotation() const
{
    worldRotation = parent ? parent->Rotation() * localRotation : localRotation;
    isRotationStale = isMarked = false;
}

void Transform::MarkMoved()
{
    if (isMarked)
        return;
    isMarked = isWorldStale = isRotationStale = hasChanged = true;
    for (Transform* child = children.first; child; child = child->nextSibling)
        child->MarkMoved();
}

void Transform::MarkStale() const
{
    if (isMarked)
        return;
    isWorldStale = isRotationStale = true;
    for (const Transform* child = children.first; child; child = child->nextSibling)
        child->MarkStale();
}

void Transform::SetParent(Transform* newParent, bool keepWorldPlace)
{
    if (newParent == parent || IsDestroyed())
        return;
    if (newParent && newParent->IsBelow(this))
    {
        Log::Error("cannot hang below itself", Object());
        return;
    }

    const Matrix oldWorld = World();
    const Quaternion oldRotation = Rotation();
    Unlink();
    Link(newParent);
    skipsBlend = true; // the last step's place was relative to the old parent

    if (keepWorldPlace)
    {
        SetPosition(oldWorld.origin);
        SetRotation(oldRotation);

        // The scale that keeps the world axes as long as before. If an axis has length 0, for example in a menu that is
        // about to open, its scale can't be computed and stays as it was.
        const Matrix toParent = parent ? parent->World().Inverse() : Matrix();
        const Quaternion back = localRotation.Inverse();
        const float x = (back * toParent.Direction(oldWorld.right)).x;
        const float y = (back * toParent.Direction(oldWorld.up)).y;
        const float z = (back * toParent.Direction(oldWorld.forward)).z;
        localScale = {x != 0 ? x : localScale.x, y != 0 ? y : localScale.y, z != 0 ? z : localScale.z};
    }
    MarkMoved();
    Object()->ParentChanged();
}

bool Transform::IsBelow(const Transform* ancestor) const
{
    const Transform* at = this;
    while (at && at != ancestor)
        at = at->parent;
    return at != nullptr;
}

Transform* Transform::Child(size_t index) const
{
    Transform* child = children.first;
    for (; child && index > 0; --index)
        child = child->nextSibling;
    return child;
}

size_t Transform::SiblingIndex() const
{
    size_t index = 0;
    for (const Transform* before = previousSibling; before; before = before->previousSibling)
        ++index;
    return index;
}

void Transform::SetAsFirstSibling()
{
    if (!previousSibling)
        return;
    Transform* first = OwnSiblings().first;
    Unlink();
    Link(parent, first);
}

void Transform::SetAsLastSibling()
{
    if (!nextSibling)
        return;
    Unlink();
    Link(parent);
}

Transform::Siblings& Transform::OwnSiblings()
{
    if (parent)
        return parent->children;
    return Object()->IsTemplate() ? templateRoots : sceneRoots;
}

void Transform::Link(Transform* newParent, Transform* before)
{
    parent = newParent;
    Siblings& siblings = OwnSiblings();
    previousSibling = before ? before->previousSibling : siblings.last;
    nextSibling = before;
    (previousSibling ? previousSibling->nextSibling : siblings.first) = this;
    (nextSibling ? nextSibling->previousSibling : siblings.last) = this;
    ++siblings.count;
}

// Leaves `parent` set, so that the transform can be linked there again.
void Transform::Unlink()
{
    Siblings& siblings = OwnSiblings();
    (previousSibling ? previousSibling->nextSibling : siblings.first) = nextSibling;
    (nextSibling ? nextSibling->previousSibling : siblings.last) = previousSibling;
    --siblings.count;
}
