#pragma once

#include <limits>
#include <span>

#include "engine/render/Texture.h"
#include "engine/ui/Image.h"

namespace Tessarine {

/// Paints polygons, whose corners are marker objects, one by one into the texture of a mask's image: as holes in an
/// opaque texture, or as opaque areas on a clear one. Call Initialize, then SetMaskPointGroups, then ActivateIndex.
class MaskController : public Engine::Component {
public:
    using Markers = std::vector<Engine::Handle<Engine::SceneObject>>;
    using Polygon = std::vector<Engine::Vec2>;
    using Edge = std::pair<Engine::Vec2, Engine::Vec2>;
    using Point = glm::ivec2;

    enum class IntersectionType { None, Corner, Line };

    struct AABB {
        Point Min{std::numeric_limits<int>::max()};
        Point Max{std::numeric_limits<int>::min()};
    };

    static void Describe(Engine::Fields<MaskController>& fields);

    int SubMaskTotal() const { return subMasks ? static_cast<int>(subMasks->size()) : 0; }

    /// Makes a fresh texture for the image's present size.
    void Initialize();

    /// Paints the first `masksCompleted` groups; when that is all of them, turns the mask off instead.
    void SetMaskPointGroups(const std::vector<Markers>& endPointGroups, int masksCompleted);
    void ActivateIndex(int index);
    void TurnMaskOff();
    void ApplyChanges();

    /// Halves go up.
    static int RoundFloat(float value);
    static Engine::Vec2 GetActualPosition(const Engine::SceneObject& transform);
    static Polygon BuildPointList(const Engine::SceneObject& maskTransform, const Markers& points,
                                  float resolutionModifier);
    static void GenerateMaskTexture(Engine::Texture& texture, Polygon polygon, bool alphaInside,
                                    Engine::Vec2 scalerValue);

    /// Turns world units into texels, in place.
    static AABB ConvertPolygoAndGetBounds(Polygon& polygon, Engine::Vec2 scaler);
    static bool IsPixelInsidePolygon(Engine::Vec2 pt, const Polygon& polygon);
    static IntersectionType RayIntersectsLine(const Engine::Ray& ray, Engine::Vec2 pStart, Engine::Vec2 pEnd);

    /// Whether the outline crosses the ray at the corner that two edges share, rather than touching it.
    static bool UseCornerForTest(const Engine::Ray& ray, const Edge& line1, const Edge& line2);
    static std::shared_ptr<Engine::Sprite> ConvertEntireImageToSprite(std::shared_ptr<Engine::Texture> texture);

protected:
    void OnDestroy() override { Engine::Destroy(maskImage); }

private:
    struct SubMask {
        bool IsActive = false;
        Markers Points;
    };

    void CalculateMask(const SubMask& subMask);

    bool alphaInside = true;
    /// Texels for each unit of the image's rectangle.
    float resolutionModifier = 1;
    Engine::Handle<Engine::Image> maskImage;
    std::shared_ptr<Engine::Texture> currentMaskTexture;
    std::optional<std::vector<SubMask>> subMasks;
};

} // namespace Tessarine
