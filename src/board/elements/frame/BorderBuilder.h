#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/util/OrderedSet.h"

#include <string>

namespace Tessarine {
class SnapshotController;
} // namespace Tessarine

namespace Tessarine::View {

class AccordionFixture;
class Shuffle;

/// Builds the frame around every square that can be played on, and marks where black holes reach and clouds can land.
class BorderBuilder : public Engine::Component {
public:
    static void Describe(Engine::Fields<BorderBuilder>& fields);

    /// Once a level, when its cells stand in place.
    void ConstructBorders();

private:
    using Positions = std::vector<glm::ivec2>;

    void AddCell(const ViewCell& cell);
    void AddBlackHoleReach(glm::ivec2 center, const AccordionFixture& accordion);
    void AddEmptyConveyorPositions(Engine::Handle<Shuffle> start, bool isCurrent);
    void AddRemainingConveyorPositions();
    void AddCloudBerths();
    void AddIfUnseen(glm::ivec2 position, bool isCurrent);
    void OutlineArea(const Positions& area, ObjectHandle border, ObjectHandle fill, std::string_view kind);
    void MakeBorderCell(ObjectHandle prefab, std::string name, glm::ivec2 position, const Positions& allPositions,
                        bool destroyIfNotOnEdge);
    Engine::Rect FramedArea() const;

    /// The dark ground under each playable square.
    ObjectHandle backingPrefab;
    ObjectHandle cellBorderPrefab;
    ObjectHandle currentCellBorderPrefab;
    ObjectHandle cloudBorderPrefab;
    ObjectHandle cloudFillPrefab;
    ObjectHandle blackHoleBorderPrefab;
    ObjectHandle blackHoleFillPrefab;
    Engine::Handle<SnapshotController> controller;
    /// The parent of all that is built.
    ObjectHandle view;

    ObjectHandle fills;
    /// Also holds the squares of spawn points, which stay outside the frame.
    Engine::OrderedSet<glm::ivec2> seen;
    Engine::OrderedSet<glm::ivec2> playable;
    Engine::OrderedSet<glm::ivec2> currents;
};

} // namespace Tessarine::View
