/*
 * Turns groups of marker objects into polygons and paints them texel by texel into one texture,
 * which the mask image shows as a sprite. SetMaskPointGroups stores the groups, and ActivateIndex
 * sends each newly active one through CalculateMask: marker positions become texels, then an
 * even-odd ray test picks the texels to paint. Painting adds to what `currentMaskTexture` already
 * holds; only Initialize starts a new texture. The geometry helpers are static and keep no state.
 */
#include "ui/widgets/masks/MaskController.h"

#include "engine/core/Log.h"
#include "engine/ui/Mask.h"

namespace Tessarine {

using Engine::Vec2;

namespace {

/// Far beyond any texture, and well within an int.
constexpr float FARTHEST_TEXEL = 1e6f;

/// How far a point lies to the left of the ray's line.
float SideOf(const Engine::Ray& ray, Vec2 point)
{
    // This is the dot product with the direction turned a quarter to the left. For a ray from (2,
    // 3) along +x, the point (5, 7) gives 4, a point below the ray gives a negative number, and
    // one on its line gives 0.
    return glm::dot(Vec2(-ray.direction.y, ray.direction.x), point - Vec2(ray.origin));
}

bool IsAhead(const Engine::Ray& ray, Vec2 point)
{
    return glm::dot(Vec2(ray.direction), point - Vec2(ray.origin)) >= 0;
}

// The end of `edge` that `other` does not share. Corners are compared exactly, which works because
// both edges copy them from the same polygon.
Vec2 FarCorner(const MaskController::Edge& edge, const MaskController::Edge& other)
{
    return edge.first == other.first || edge.first == other.second ? edge.second : edge.first;
}

/// The first corner after `index` that is off the ray's line. There must be one.
Vec2 NextCornerOff(const Engine::Ray& ray, const MaskController::Polygon& polygon, size_t index)
{
    // The loop ends only at a corner off the line. The caller ensures there is one, since it
    // arrives from such a corner.
    do {
        index = (index + 1) % polygon.size();
    } while (SideOf(ray, polygon[index]) == 0);
    return polygon[index];
}

} // namespace

void MaskController::Describe(Engine::Fields<MaskController>& fields)
{
    fields.Add("alphaInside", &MaskController::alphaInside);
    fields.Add("resolutionModifier", &MaskController::resolutionModifier);
    fields.Add("maskImage", &MaskController::maskImage);
}

void MaskController::Initialize()
{
    const Vec2 size = maskImage->Owner().Size() * resolutionModifier;
    // A side that rounds to 0 is raised to 1, so the texture has at least one texel each way.
    const int width = std::max(RoundFloat(size.x), 1);
    const int height = std::max(RoundFloat(size.y), 1);
    currentMaskTexture = alphaInside ? std::make_shared<Engine::Texture>(width, height)
                                     : std::make_shared<Engine::Texture>(Engine::Bitmap(width, height));
    ApplyChanges();
}

void MaskController::SetMaskPointGroups(const std::vector<Markers>& endPointGroups, int masksCompleted)
{
    // An empty list with 0 completed also ends here, because 0 >= 0.
    if (masksCompleted >= std::ssize(endPointGroups)) {
        TurnMaskOff();
        return;
    }
    subMasks.emplace();
    for (const Markers& group : endPointGroups) {
        // The group is stored before it is activated, since ActivateIndex checks the index against
        // the current total. With three groups and two completed, totals 1 and 2 activate indexes
        // 0 and 1, and the third group is only stored.
        subMasks->push_back({false, group});
        if (SubMaskTotal() <= masksCompleted) {
            ActivateIndex(SubMaskTotal() - 1);
        }
    }
}

void MaskController::ActivateIndex(int index)
{
    if (!maskImage->IsEnabled()) {
        Engine::Log::Error("The mask is turned off so we can not activate sub masks");
    } else if (!subMasks) {
        Engine::Log::Error("The point groups have not been initialized yet");
    } else if (index < 0 || index >= SubMaskTotal()) {
        // An index that is already active passes all the checks and does nothing, so its polygon
        // is not painted twice.
        Engine::Log::Error("The index that is trying to be activated is not inside the range");
    } else if (SubMask& subMask = (*subMasks)[static_cast<size_t>(index)]; !subMask.IsActive) {
        subMask.IsActive = true;
        CalculateMask(subMask);
    }
}

void MaskController::CalculateMask(const SubMask& subMask)
{
    // Creates the texture on first use if Initialize has not been called yet.
    if (!currentMaskTexture) {
        Initialize();
    }
    const Engine::SceneObject& transform = maskImage->Owner();
    Polygon polygon = BuildPointList(transform, subMask.Points, resolutionModifier);
    GenerateMaskTexture(*currentMaskTexture, std::move(polygon), alphaInside, transform.WorldScale());
    ApplyChanges();
}

void MaskController::TurnMaskOff()
{
    // Nothing in this class enables the image again, and ActivateIndex refuses to work while it is
    // off.
    maskImage->SetEnabled(false);
    if (const auto mask = maskImage->Owner().Find<Engine::Mask>()) {
        mask->SetEnabled(false);
    }
}

void MaskController::ApplyChanges()
{
    maskImage->SetSprite(currentMaskTexture ? ConvertEntireImageToSprite(currentMaskTexture) : nullptr);
}

int MaskController::RoundFloat(float value)
{
    const int whole = static_cast<int>(value);
    // The cast drops the fraction: 2.4 leaves 0.4 and stays 2, while 2.5 leaves 0.5 and becomes 3.
    return value - static_cast<float>(whole) >= 0.5f ? whole + 1 : whole;
}

Vec2 MaskController::GetActualPosition(const Engine::SceneObject& transform)
{
    // The offset is in local units, so it is scaled before it joins the world position: position
    // 100, offset -50 and scale 2 give 0.
    return Vec2(transform.Position()) + transform.OffsetMin() * Vec2(transform.WorldScale());
}

MaskController::Polygon MaskController::BuildPointList(const Engine::SceneObject& maskTransform, const Markers& points,
                                                       float resolutionModifier)
{
    const Vec2 origin = GetActualPosition(maskTransform);
    Polygon polygon;
    for (const auto& marker : points) {
        // The markers' order is kept, because neighbouring corners form the edges and the last one
        // joins the first.
        polygon.push_back((Vec2(marker->Position()) - origin) * resolutionModifier);
    }
    return polygon;
}

void MaskController::GenerateMaskTexture(Engine::Texture& texture, Polygon polygon, bool alphaInside, Vec2 scalerValue)
{
    // The corners are divided by this scale next, so a zero on either axis paints nothing.
    if (scalerValue.x == 0 || scalerValue.y == 0) {
        return;
    }
    const AABB bounds = ConvertPolygoAndGetBounds(polygon, scalerValue);
    // The bounds are cut to the texture, with `end` exclusive, so SetPixel gets only coordinates
    // inside it. An empty polygon leaves Min above Max and the loops do not run.
    const Point first = glm::max(bounds.Min, Point(0));
    const Point end = glm::min(bounds.Max, Point(texture.Width(), texture.Height()));
    const Engine::Color paint = alphaInside ? Engine::Color::Clear() : Engine::Color::Black();
    for (int x = first.x; x < end.x; ++x) {
        for (int y = first.y; y < end.y; ++y) {
            if (IsPixelInsidePolygon(Vec2(x, y), polygon)) {
                texture.SetPixel(x, y, paint);
            }
        }
    }
}

MaskController::AABB MaskController::ConvertPolygoAndGetBounds(Polygon& polygon, Vec2 scaler)
{
    AABB bounds;
    for (Vec2& corner : polygon) {
        corner /= scaler;
        // Converting a float beyond the range of int is undefined, so the value is clamped first.
        // Only the bounds are clamped; the polygon keeps its exact corner.
        const Point texel = glm::clamp(corner, -FARTHEST_TEXEL, FARTHEST_TEXEL);
        bounds.Min = glm::min(bounds.Min, texel);
        bounds.Max = glm::max(bounds.Max, texel);
    }
    return bounds;
}

bool MaskController::IsPixelInsidePolygon(Vec2 pt, const Polygon& polygon)
{
    // Any direction would do for the even-odd rule. In a square from (0, 0) to (4, 4), the ray
    // from (2, 2) meets the right side ahead and the left side behind, which makes one crossing:
    // inside.
    const Engine::Ray ray{Engine::Vec3(pt, 0), {1, 0, 0}};
    int crossings = 0;
    for (size_t index = 0; index < polygon.size(); ++index) {
        const size_t next = (index + 1) % polygon.size();
        const Edge edge{polygon[index], polygon[next]};
        const IntersectionType meeting = RayIntersectsLine(ray, edge.first, edge.second);
        if (meeting == IntersectionType::Line) {
            // The edge that leaves the ray's line starts on it and is skipped by the test below,
            // so a visit to the line is not counted twice.
            ++crossings;
        } else if (meeting == IntersectionType::Corner && SideOf(ray, edge.first) != 0) {
            // The outline arrives on the ray here. However long it stays, it counts once if it leaves on the other
            // side.
            crossings += UseCornerForTest(ray, edge, {edge.second, NextCornerOff(ray, polygon, next)}) ? 1 : 0;
        }
    }
    return crossings % 2 == 1;
}

MaskController::IntersectionType MaskController::RayIntersectsLine(const Engine::Ray& ray, Vec2 pStart, Vec2 pEnd)
{
    const float startSide = SideOf(ray, pStart);
    const float endSide = SideOf(ray, pEnd);
    if (startSide * endSide > 0) {
        return IntersectionType::None;
    }
    // An end lies exactly on the line. If both do, the start decides whether the edge is ahead.
    if (startSide == 0 || endSide == 0) {
        return IsAhead(ray, startSide == 0 ? pStart : pEnd) ? IntersectionType::Corner : IntersectionType::None;
    }
    // The sides now have opposite signs, so the divisor is not 0. From (1, 0) to (5, 4) with a ray
    // at height 2, the sides are -2 and 2, the share is 0.5 and the crossing is (3, 2).
    const Vec2 crossing = pStart + (pEnd - pStart) * std::abs(startSide / (startSide - endSide));
    return IsAhead(ray, crossing) ? IntersectionType::Line : IntersectionType::None;
}

bool MaskController::UseCornerForTest(const Engine::Ray& ray, const Edge& line1, const Edge& line2)
{
    // Sides 3 and -1 give -3, a crossing; sides 3 and 2 give 6, a mere touch.
    return SideOf(ray, FarCorner(line1, line2)) * SideOf(ray, FarCorner(line2, line1)) <= 0;
}

std::shared_ptr<Engine::Sprite> MaskController::ConvertEntireImageToSprite(std::shared_ptr<Engine::Texture> texture)
{
    Engine::SpriteShape shape;
    shape.pivot = {0, 0};
    auto sprite = std::make_shared<Engine::Sprite>(texture, shape);
    sprite->SetName(texture->Name() + " Mask");
    return sprite;
}

} // namespace Tessarine
