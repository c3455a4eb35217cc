#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// A shape that rays can hit while it is active and enabled. It moves with its object.
class Collider : public Component {
public:
    static void Describe(Fields<Collider>& fields);

    /// How far along the ray the shape begins.
    virtual std::optional<float> Intersect(const Ray& ray) const = 0;

    Vec3 center{};

protected:
    void OnEnable() override;
    void OnDisable() override;
};

class BoxCollider : public Collider {
public:
    static void Describe(Fields<BoxCollider>& fields);
    std::optional<float> Intersect(const Ray& ray) const override;

    Vec3 size{1};
};

class SphereCollider : public Collider {
public:
    static void Describe(Fields<SphereCollider>& fields);
    std::optional<float> Intersect(const Ray& ray) const override;

    float radius = 0.5f;
};

struct RayHit {
    Handle<SceneObject> object;
    Vec3 point{};
    float distance = 0;
};

/// Nearest first.
std::vector<RayHit> RayCastAll(const Ray& ray, LayerMask layers = {});
std::optional<RayHit> RayCast(const Ray& ray, LayerMask layers = {});

} // namespace Engine
