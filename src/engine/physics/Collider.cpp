/*
 * Finds the colliders that a ray meets. Colliders stand in a shared list while enabled, and a cast
 * walks that list, tests those on the wanted layers and sorts the hits by distance. It first gives
 * the ray unit length, which the shapes' tests count on to measure in world units.
 */
#include "engine/physics/Collider.h"

#include <limits>

namespace Engine {
namespace {

std::vector<const Collider*>& EnabledColliders()
{
    static std::vector<const Collider*> colliders;
    return colliders;
}

} // namespace

void Collider::Describe(Fields<Collider>& fields)
{
    fields.Add("center", &Collider::center);
}

void Collider::OnEnable()
{
    EnabledColliders().push_back(this);
}

void Collider::OnDisable()
{
    std::erase(EnabledColliders(), this);
}

void BoxCollider::Describe(Fields<BoxCollider>& fields)
{
    fields.Base<Collider>();
    fields.Add("size", &BoxCollider::size);
}

std::optional<float> BoxCollider::Intersect(const Ray& ray) const
{
    // Turned into the box's frame but not scaled, so that distances hold and a flat box can be hit.
    const Quat toBox = glm::conjugate(Owner().Rotation());
    const Vec3 origin = toBox * (ray.origin - Owner().PointToWorld(center));
    const Vec3 direction = toBox * ray.direction;
    const Vec3 half = glm::abs(size * Owner().WorldScale()) / 2.0f;

    // The ray is inside the box from the last near face it passes to the first far one. Starting
    // at 0 leaves out what lies behind and lets a ray from inside hit at once. From x = -5 towards
    // a box between -1 and 1, entry is 4 and exit 6.
    float entry = 0;
    float exit = std::numeric_limits<float>::infinity();
    for (int axis = 0; axis < Vec3::length(); ++axis) {
        if (direction[axis] != 0) {
            const float reach = std::copysign(half[axis], direction[axis]);
            entry = std::max(entry, (-reach - origin[axis]) / direction[axis]);
            exit = std::min(exit, (reach - origin[axis]) / direction[axis]);
        } else if (std::abs(origin[axis]) > half[axis]) {
            return std::nullopt;
        }
    }
    return entry <= exit ? std::optional(entry) : std::nullopt;
}

void SphereCollider::Describe(Fields<SphereCollider>& fields)
{
    fields.Base<Collider>();
    fields.Add("radius", &SphereCollider::radius);
}

std::optional<float> SphereCollider::Intersect(const Ray& ray) const
{
    const Vec3 scale = glm::abs(Owner().WorldScale());
    // The largest axis counts, since the shape stays a sphere under an uneven scale.
    const float worldRadius = radius * std::max({scale.x, scale.y, scale.z});
    const Vec3 toCenter = Owner().PointToWorld(center) - ray.origin;
    const float closest = glm::dot(toCenter, ray.direction);
    const Vec3 miss = toCenter - ray.direction * closest;
    const float halfChordSquared = worldRadius * worldRadius - glm::dot(miss, miss);
    if (halfChordSquared < 0 || closest < 0) {
        return std::nullopt;
    }
    // With a radius of 5 and a miss of 3 the half chord is 4, so a closest point at 10 gives a hit
    // at 6.
    return std::max(0.0f, closest - std::sqrt(halfChordSquared));
}

std::vector<RayHit> RayCastAll(const Ray& ray, LayerMask layers)
{
    const Ray unit{ray.origin, Normalized(ray.direction)};
    std::vector<RayHit> hits;
    for (const Collider* collider : EnabledColliders()) {
        if (const auto distance =
                layers.Contains(collider->Owner().Layer()) ? collider->Intersect(unit) : std::nullopt) {
            hits.push_back({collider->Owner(), unit.At(*distance), *distance});
        }
    }
    // Stable, so that colliders at the same distance stay in the order in which they were enabled.
    std::ranges::stable_sort(hits, {}, &RayHit::distance);
    return hits;
}

std::optional<RayHit> RayCast(const Ray& ray, LayerMask layers)
{
    const std::vector<RayHit> hits = RayCastAll(ray, layers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

} // namespace Engine
