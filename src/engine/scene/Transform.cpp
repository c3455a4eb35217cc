/*
 * Keeps an object's placement relative to its parent, and derives its rectangle's size and its
 * world matrix from it. Setters that only move the object mark the matrices below it stale, and
 * those that can change its size go through Reflow. Sizes are brought up to date at once, matrices
 * only when LocalToWorld is read. The setters for world space convert through the parent and end
 * in the local ones.
 */
#include "engine/scene/Transform.h"

#include "engine/scene/SceneObject.h"

namespace Engine {

void Transform::SetLocalPosition(Vec3 position)
{
    // LocalPosition adds the anchor point again, so only the distance from it is stored.
    placement.anchoredPosition = position - Vec3(AnchorPoint(), 0);
    MarkMoved();
}

void Transform::SetLocalRotation(Quat rotation)
{
    placement.rotation = rotation;
    MarkMoved();
}

void Transform::SetLocalScale(Vec3 scale)
{
    placement.scale = scale;
    MarkMoved();
}

Quat Transform::Rotation() const
{
    return parent ? parent->Rotation() * placement.rotation : placement.rotation;
}

Vec3 Transform::WorldScale() const
{
    // Multiplied axis by axis, without regard to the rotations in between.
    return parent ? parent->WorldScale() * placement.scale : placement.scale;
}

void Transform::SetPosition(Vec3 position)
{
    SetLocalPosition(parent ? parent->PointToLocal(position) : position);
}

void Transform::SetRotation(Quat rotation)
{
    // The conjugate is the inverse only for a rotation of unit length, which normalizing
    // preserves.
    SetLocalRotation(parent ? glm::normalize(glm::conjugate(parent->Rotation()) * rotation) : rotation);
}

Vec3 Transform::PointToLocal(Vec3 worldPoint) const
{
    // Step by step instead of by an inverse matrix, which an object that is scaled to nothing does not have.
    const Vec3 inParent = parent ? parent->PointToLocal(worldPoint) : worldPoint;
    // Undoes the steps of RefreshMatrix in reverse: position, then rotation, then scale.
    Vec3 local = glm::conjugate(placement.rotation) * (inParent - LocalPosition());
    for (int axis = 0; axis < Vec3::length(); ++axis) {
        local[axis] = placement.scale[axis] != 0 ? local[axis] / placement.scale[axis] : 0;
    }
    return local;
}

void Transform::SetAnchoredPosition(Vec2 position)
{
    placement.anchoredPosition = Vec3(position, placement.anchoredPosition.z);
    MarkMoved();
}

void Transform::SetAnchors(Vec2 min, Vec2 max)
{
    placement.anchorMin = min;
    placement.anchorMax = max;
    Reflow();
}

void Transform::SetPivot(Vec2 pivot)
{
    placement.pivot = pivot;
    // The size does not depend on the pivot. The children's anchor points do, through LocalRect,
    // but they are worked out when read, so stale matrices are all that needs marking.
    MarkMoved();
}

void Transform::SetExtraSize(Vec2 extraSize)
{
    if (placement.extraSize != extraSize) {
        placement.extraSize = extraSize;
        Reflow();
    }
}

void Transform::SetOffsets(Vec2 min, Vec2 max)
{
    // Offsets (10, 20) and (110, 70) with a centred pivot give the anchored position (60, 45) and
    // the extra size (100, 50).
    SetAnchoredPosition(min + (max - min) * placement.pivot);
    SetExtraSize(max - min);
}

std::array<Vec3, 4> Transform::WorldCorners(const Rect& localArea) const
{
    const auto corner = [&](float x, float y) { return PointToWorld(Vec3(localArea.At({x, y}), 0)); };
    return {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
}

void Transform::CopyPlacementFrom(const Transform& other)
{
    placement = other.placement;
    // The size is not copied but worked out anew, since this object's parent may have another size
    // than the other's.
    Reflow();
}

void Transform::Reflow()
{
    // Comes before the early return, because the anchor point may have moved even when the size is
    // the same.
    MarkMoved();
    const Vec2 newSize = AnchorSpan() + placement.extraSize;
    if (newSize == size) {
        return;
    }
    size = newSize;
    // Goes by index, so that the loop still holds if a child's OnResized adds to this list. The
    // children have their new sizes before this object's own OnResized.
    for (size_t index = 0; index < children.size(); ++index) {
        children[index]->Reflow();
    }
    OnResized();
}

Vec2 Transform::AnchorPoint() const
{
    // Anchors at 0.2 and 0.6 with a pivot of 0.5 give 0.4 of the parent's rectangle.
    const Vec2 fraction = placement.anchorMin + (placement.anchorMax - placement.anchorMin) * placement.pivot;
    return parent ? parent->LocalRect().At(fraction) : Vec2(0);
}

Vec2 Transform::AnchorSpan() const
{
    // Anchors at 0.25 and 0.75 in a parent 800 wide span 400. Without a parent the extra size is
    // the whole size.
    return parent ? parent->size * (placement.anchorMax - placement.anchorMin) : Vec2(0);
}

const Mat4& Transform::RefreshMatrix() const
{
    Mat4 local = glm::mat4_cast(placement.rotation);
    for (int axis = 0; axis < Vec3::length(); ++axis) {
        // Scaling the columns of the rotation applies the scale before the rotation.
        local[axis] *= placement.scale[axis];
    }
    local[3] = Vec4(LocalPosition(), 1);
    // Refreshes stale parents first, so a fresh matrix never lies below a stale one. MarkMoved
    // relies on this when it stops early.
    localToWorld = parent ? parent->LocalToWorld() * local : local;
    isMatrixStale = false;
    return localToWorld;
}

void Transform::MarkMoved()
{
    // Below a stale object everything is stale already.
    if (!std::exchange(isMatrixStale, true)) {
        for (const auto& child : children) {
            child->MarkMoved();
        }
    }
}

} // namespace Engine
