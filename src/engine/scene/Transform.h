#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Engine {

class SceneObject;

/// Where a scene object is, relative to its parent.
///
/// Every object also has a rectangle, empty unless it is given a size. The anchors are fractions of the parent's
/// rectangle, from (0, 0) at its lower left; the anchored position leads from them to the object's pivot. With the
/// defaults, centred anchors in a centred parent, anchored and local position are the same.
class Transform : public Object {
public:
    Vec3 LocalPosition() const { return placement.anchoredPosition + Vec3(AnchorPoint(), 0); }
    Quat LocalRotation() const { return placement.rotation; }
    Vec3 LocalEuler() const { return ToEuler(placement.rotation); }
    Vec3 LocalScale() const { return placement.scale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }

    // In the world.
    Vec3 Position() const { return LocalToWorld()[3]; }
    Quat Rotation() const;
    Vec3 Euler() const { return ToEuler(Rotation()); }
    Vec3 WorldScale() const;
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetEuler(Vec3 degrees) { SetRotation(FromEuler(degrees)); }
    Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }

    const Mat4& LocalToWorld() const { return isMatrixStale ? RefreshMatrix() : localToWorld; }
    Vec3 PointToWorld(Vec3 localPoint) const { return LocalToWorld() * Vec4(localPoint, 1); }

    /// An axis that is scaled to nothing gives 0.
    Vec3 PointToLocal(Vec3 worldPoint) const;

    Vec2 AnchoredPosition() const { return placement.anchoredPosition; }
    Vec2 AnchorMin() const { return placement.anchorMin; }
    Vec2 AnchorMax() const { return placement.anchorMax; }
    Vec2 Pivot() const { return placement.pivot; }
    void SetAnchoredPosition(Vec2 position);
    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);

    /// The rectangle's real size: the span between the anchors plus the extra size.
    Vec2 Size() const { return size; }
    Vec2 ExtraSize() const { return placement.extraSize; }
    void SetSize(Vec2 newSize) { SetExtraSize(newSize - AnchorSpan()); }
    void SetExtraSize(Vec2 extraSize);

    /// From the lower left anchor to the lower left corner, and from the upper right anchor to the upper right corner.
    Vec2 OffsetMin() const { return AnchoredPosition() - ExtraSize() * Pivot(); }
    Vec2 OffsetMax() const { return OffsetMin() + ExtraSize(); }
    void SetOffsets(Vec2 min, Vec2 max);

    /// The rectangle in the object's own space, whose origin is the pivot.
    Rect LocalRect() const { return {-size * placement.pivot, size}; }

    /// Lower left, upper left, upper right, lower right.
    std::array<Vec3, 4> WorldCorners() const { return WorldCorners(LocalRect()); }
    std::array<Vec3, 4> WorldCorners(const Rect& localArea) const;

    void CopyPlacementFrom(const Transform& other);

protected:
    virtual void OnResized() = 0;

    /// After the parent or the rectangle has changed.
    void Reflow();

    SceneObject* parent = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children;

private:
    struct Placement {
        Vec3 anchoredPosition{};
        Quat rotation = NO_ROTATION;
        Vec3 scale{1};
        Vec2 anchorMin{0.5f};
        Vec2 anchorMax{0.5f};
        Vec2 pivot{0.5f};
        Vec2 extraSize{};
    };

    Vec2 AnchorPoint() const;
    Vec2 AnchorSpan() const;
    const Mat4& RefreshMatrix() const;
    void MarkMoved();

    Placement placement;
    Vec2 size{};
    mutable Mat4 localToWorld{1};
    mutable bool isMatrixStale = true;
};

} // namespace Engine
