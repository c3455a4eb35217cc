#pragma once

#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

#include <string>

namespace Tessarine::View {
class ShuffleVisualization;
} // namespace Tessarine::View

namespace Tessarine::Serialization {

/// Builds the board from the waiting level file as soon as the board scene has loaded.
///
/// A node of an unknown kind, or a reference to nothing, is logged and skipped. A file that breaks the format is logged
/// with the node at fault, and the player goes back to the map.
class SceneSerializer : public Engine::Component {
public:
    static void Describe(Engine::Fields<SceneSerializer>& fields);

    static void SetNextLevel(std::string levelJSON);
    static bool HasNextLevelJSONLoaded();

    /// False, with nothing left standing, when the text makes no board.
    Engine::Handle<View::ViewBoard> BuildLevelFromJSON(const std::string& levelJSON);
    /// The level file of a board that has not had its first run. Its conveyor nodes and anchors get new ids.
    std::string GenerateSceneJSON(const View::ViewBoard& board) const;

    // The templates of the node types. Pieces and fixtures are named by their definitions.
    View::ObjectHandle BoardPrefab;
    View::ObjectHandle CellPrefab;
    View::ObjectHandle PortalPrefab;
    View::ObjectHandle ShufflePrefab;
    View::ObjectHandle ShuffleGroupPrefab;
    View::ObjectHandle CellGroupPrefab;
    View::ObjectHandle ParticleSystemPrefab;
    View::ShuffleVisualization* CurrentVisualization = nullptr;
    View::ShuffleVisualization* GlacierVisualization = nullptr;

protected:
    void OnCreate() override;

private:
    void OnSceneLoaded(const std::string& sceneName);
};

} // namespace Tessarine::Serialization
