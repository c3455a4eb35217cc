#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/render/SortingLayer.h"
#include "engine/scene/Component.h"

#include <memory>
#include <vector>

namespace Engine {

class Camera;
class Material;
class Painter;
class Picture;

/// Decides which cameras draw the renderers below it, whatever their layers.
class IDrawingPlane {
public:
    virtual ~IDrawingPlane() = default;
    virtual bool IsSeenBy(const Camera& camera) const = 0;
};

/// The base of all that cameras draw. It is drawn while it is active and enabled, so a subclass that overrides
/// OnEnable or OnDisable must call these too.
class Renderer : public Component, public Tintable {
public:
    static void Describe(Fields<Renderer>& fields);

    Renderer();
    ~Renderer() override;

    /// Multiplies everything it draws.
    Color GetColor() const override { return color; }
    void SetColor(Color newColor) override { color = newColor; }

    std::string SortingLayerName() const { return sortingLayer.Name(); }
    /// Throws for a name that `SortingLayer` does not know.
    void SetSortingLayerName(std::string_view name);
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order) { sortingOrder = order; }

    /// The material in use; null for the plain look. Changing it changes all renderers that share it.
    Material* SharedMaterial() const;
    /// Does not take it over. Drops this renderer's own copy, if it had one.
    void SetMaterial(Material* newMaterial);
    /// This renderer's own copy of its material, made on first use.
    Material& OwnMaterial();

    /// The upright rectangle around what it draws, in the world.
    Rect Bounds() const;
    /// Whether its bounds are in some camera's view. Works the same without a window.
    bool IsVisible() const;
    /// Raised when a renderer that a camera saw in the frame before is seen by none.
    Event<>& BecameInvisible();

    /// With no camera: its place among the overlays.
    DrawOrder OrderIn(const Camera* camera) const;
    /// Whether the camera draws it. By default, when it sees the plane above, or without one the object's layer.
    virtual bool IsDrawnBy(const Camera& camera) const;
    /// An overlay is drawn once, over all cameras, in a world whose units are the screen's pixels.
    virtual bool IsOverlay() const { return false; }
    /// Adds the pictures that it is going to show, so that they can be rasterised ahead of time.
    virtual void ListArt(std::vector<const Picture*>& /*art*/) const {}

protected:
    /// The painter is set to the object's space and to this renderer's colour and material. Must change no object.
    virtual void Draw(Painter& painter) = 0;
    /// What it covers in the object's space; by default the object's rectangle.
    virtual Rect LocalBounds() const;

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override;

private:
    friend class Graphics;

    Color color;
    bool additive = false;
    SortingLayer sortingLayer;
    int sortingOrder = 0;
    Handle<IDrawingPlane> plane;
    Handle<Material> material;
    std::unique_ptr<Material> ownMaterial;
    std::unique_ptr<Event<>> becameInvisible;
    bool wasVisible = false;
    std::size_t indexInGraphics = 0;
};

} // namespace Engine
