#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class SubConstellationEditorStar;
class SubConstellationStar;

/// Marks a picture that is being laid out by hand.
class ConstellationEditor : public Engine::Component {};

/// Lays out the placeholders of the ring on its object.
class SubConstellationEditController : public Engine::Component {
public:
    using ObjectList = std::vector<Engine::Handle<Engine::SceneObject>>;

    static void Describe(Engine::Fields<SubConstellationEditController>& fields);

    /// A star that only previews: one that is no placeholder.
    static bool IsLittleStar(const SubConstellationStar& star);

    /// Removes the preview stars, links the placeholders into a ring and counts its stars. Little stars are placed
    /// by the links as they were before.
    void RefreshStarConnections();
    /// Replaces each placeholder by a fresh one in the same place.
    void RevertBigStarsToPrefab(Engine::Handle<SubConstellationEditorStar> bigStarPlaceholder);

    /// With half the margin on each side.
    Engine::Rect CalculateBoundingBox(const ObjectList& stars) const;
    /// Fits the ring's rectangle around the stars, which stay where they are in the picture.
    void AutoAdjustBoundingBox(const ObjectList& stars);

    int StarCount() const { return numberOfStars; }
    int Margin() const { return margin; }
    void SetMargin(int newMargin) { margin = newMargin; }

private:
    int numberOfStars = 0;
    int margin = 100;
};

} // namespace Tessarine
