#pragma once

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {

/// Names the parts of the interface that stand in the board's own space.
class WorldSpaceUIHelper : public Engine::Component {
public:
    static void Describe(Engine::Fields<WorldSpaceUIHelper>& fields)
    {
        fields.Add("DarkBoardOverlay", &WorldSpaceUIHelper::DarkBoardOverlay);
        fields.Add("DarkCellsOverlay", &WorldSpaceUIHelper::DarkCellsOverlay);
    }

    /// Dims the board around highlighted cells.
    Engine::Handle<Engine::SceneObject> DarkBoardOverlay;
    /// Dims the highlighted cells as well, while they change.
    Engine::Handle<Engine::SceneObject> DarkCellsOverlay;
};

} // namespace Tessarine
