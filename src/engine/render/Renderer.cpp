/*
 * Holds what renderers have in common: material, sorting, bounds and the question of which cameras
 * see them. OnEnable looks up the drawing plane above and joins Graphics, and OnDisable leaves it.
 * The answers about bounds, order and visibility are worked out afresh on each call.
 */
#include "engine/render/Renderer.h"

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"

namespace Engine {

void Renderer::Describe(Fields<Renderer>& fields)
{
    fields.Add("color", &Renderer::color);
    fields.Add("additive", &Renderer::additive);
    fields.Property("sortingLayer", &Renderer::SortingLayerName, &Renderer::SetSortingLayerName);
    fields.Add("sortingOrder", &Renderer::sortingOrder);
    fields.Property(
        "material", [](const Renderer& renderer) { return renderer.material.Get(); }, &Renderer::SetMaterial);
}

// Defined here because the header only declares `Material`, and `unique_ptr` needs the whole type
// to delete it.
Renderer::Renderer() = default;

Renderer::~Renderer() = default;

void Renderer::SetSortingLayerName(std::string_view name)
{
    const std::optional<SortingLayer> layer = SortingLayer::Named(name);
    // Thrown before the assignment, so the old layer stays.
    if (!layer) {
        throw DataError(fmt::format("there is no sorting layer \"{}\"", name));
    }
    sortingLayer = *layer;
}

Material* Renderer::SharedMaterial() const
{
    return ownMaterial ? ownMaterial.get() : material.Get();
}

void Renderer::SetMaterial(Material* newMaterial)
{
    // Handing back the renderer's own copy must do nothing, or the reset would destroy the very
    // material that was passed in.
    if (!ownMaterial || newMaterial != ownMaterial.get()) {
        material = newMaterial;
        ownMaterial.reset();
    }
}

Material& Renderer::OwnMaterial()
{
    if (!ownMaterial) {
        // From now on SharedMaterial returns the copy, so later changes to the shared material no
        // longer show here.
        ownMaterial = material ? material->Clone() : std::make_unique<Material>();
    }
    return *ownMaterial;
}

Rect Renderer::Bounds() const
{
    const std::array<Vec3, 4> corners = Owner().WorldCorners(LocalBounds());
    Vec2 lowest = corners[0];
    Vec2 highest = corners[0];
    // A turned object may have its extremes at any corner, so all four are compared.
    for (const Vec2 corner : corners) {
        lowest = glm::min(lowest, corner);
        highest = glm::max(highest, corner);
    }
    return Rect::FromCorners(lowest, highest);
}

bool Renderer::IsVisible() const
{
    const std::array<Vec3, 4> corners = Owner().WorldCorners(LocalBounds());
    const auto sees = [&](const Camera* camera) { return IsDrawnBy(*camera) && camera->Sees(corners); };
    return IsActiveAndEnabled() && (IsOverlay() || std::ranges::any_of(Graphics::Instance().Cameras(), sees));
}

Event<>& Renderer::BecameInvisible()
{
    if (!becameInvisible) {
        becameInvisible = std::make_unique<Event<>>();
        Graphics::Instance().WatchVisibility(*this);
    }
    return *becameInvisible;
}

DrawOrder Renderer::OrderIn(const Camera* camera) const
{
    const Material* used = SharedMaterial();
    const float distance = camera ? camera->DistanceTo(Owner().Position()) : 0;
    // The distance is negated, so the farther of two objects has the smaller value: -10 against
    // -5. One that is not finite counts as 0.
    return {used ? used->renderQueue : Material::DEFAULT_QUEUE, sortingLayer, sortingOrder,
            std::isfinite(distance) ? -distance : 0, Life().Serial()};
}

bool Renderer::IsDrawnBy(const Camera& camera) const
{
    return plane ? plane->IsSeenBy(camera) : camera.Layers().Contains(Owner().Layer());
}

Rect Renderer::LocalBounds() const
{
    return Owner().LocalRect();
}

void Renderer::OnEnable()
{
    plane = Owner().FindInParents<IDrawingPlane>();
    Graphics::Instance().Add(*this);
}

void Renderer::OnDisable()
{
    Graphics::Instance().Remove(*this);
}

void Renderer::OnParentChanged()
{
    // The plane found in OnEnable may not be above the new parent.
    plane = Owner().FindInParents<IDrawingPlane>();
}

} // namespace Engine
