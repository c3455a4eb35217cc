#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Holds the place of a big star until its ring is built, and knows where the little stars after it go.
class SubConstellationEditorStar : public Engine::Component {
public:
    static void Describe(Engine::Fields<SubConstellationEditorStar>& fields);

    /// Those among the object's own children, in order.
    static std::vector<Engine::Handle<SubConstellationEditorStar>> ChildrenOf(const Engine::SceneObject& ring);

    int NumberOfLittleStars() const { return userSetStarCount; }
    /// Leaves the positions as they are.
    void SetNumberOfLittleStars(int count) { userSetStarCount = count; }
    void SetLittleStarCountTo(int newLittleStarCount);

    const std::vector<Engine::Vec3>& LittleStarPositions() const { return littleStarPositions; }
    /// Spaces them evenly on the way to `next`.
    void RefreshLittleStarsPosition();
    void ResyncLittleStars() { RefreshLittleStarsPosition(); }

    /// The following placeholder around the ring.
    Engine::Handle<SubConstellationEditorStar> next;

private:
    int userSetStarCount = 0;
    std::vector<Engine::Vec3> littleStarPositions;
};

} // namespace Tessarine
