#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

/// The art of a portal on one side of a cell: an entrance, or an exit.
class PortalVisualization : public Engine::Component {
public:
    enum class PortalDirection { Up, Right, Down, Left };

    static void Describe(Engine::Fields<PortalVisualization>& fields);

    bool IsDestination = false;
    /// The side of the cell through which pieces pass.
    PortalDirection Direction = PortalDirection::Up;
    /// The grid positions at which the linked cells began.
    std::vector<glm::ivec2> Destinations;

private:
    struct ContentSettings {
        static void Describe(Engine::Fields<ContentSettings>& fields);

        ObjectHandle artContainer;
        ObjectHandle destinationArt;
        ObjectHandle sourceArt;
        // Where the container goes for each direction.
        ObjectHandle upPos;
        ObjectHandle rightPos;
        ObjectHandle downPos;
        ObjectHandle leftPos;
    };

    void OnFirstRun() override;

    ObjectHandle Placement() const;

    ContentSettings contentSettings;
};

} // namespace Tessarine::View
