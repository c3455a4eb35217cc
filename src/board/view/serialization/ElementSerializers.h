#pragma once

#include "board/view/ViewFwd.h"
#include "board/view/serialization/LevelNode.h"

#include <map>

// The readers of a level file's node types. Each makes the object of one node under its parent's, and answers false
// when it skips the node. Those that are classes remember references until the whole tree stands; they serve one build.

namespace Tessarine::View {
class ButterflySpawner;
class Shuffle;
} // namespace Tessarine::View

namespace Tessarine::Serialization {

class SceneSerializer;
using View::ObjectHandle;

void DeserializeViewBoard(const LevelNode& node, View::ViewBoard& board);
void DeserializeCamera(const LevelNode& node);
ObjectHandle DeserializeViewPiece(const LevelNode& node, ObjectHandle parent);
ObjectHandle DeserializeViewFixture(const LevelNode& node, ObjectHandle parent);
ObjectHandle DeserializePortal(const LevelNode& node, ObjectHandle parent, ObjectHandle prefab);
ObjectHandle DeserializeParticleSystem(const LevelNode& node, ObjectHandle parent, ObjectHandle prefab);

/// Reads conveyors and their positions, which link to each other by id.
class ShuffleSerializer {
public:
    explicit ShuffleSerializer(const SceneSerializer& scene) : scene(scene) {}

    ObjectHandle DeserializeShuffleGroup(const LevelNode& node, ObjectHandle parent) const;
    ObjectHandle DeserializeShuffle(const LevelNode& node, ObjectHandle parent);
    void DeserializePremadeShuffle(const LevelNode& node, View::Shuffle& shuffle);
    void AssignShuffleReferences() const;

private:
    struct Links {
        Engine::Handle<View::Shuffle> from;
        int next;
        int nextVisualOverride;
        int previousVisualOverride;
    };

    Engine::Handle<View::Shuffle> Resolve(const View::Shuffle& from, int id) const;

    const SceneSerializer& scene;
    std::map<int, Engine::Handle<View::Shuffle>> shufflesById;
    std::vector<Links> pendingLinks;
};

/// Reads cells, and finds them by name.
class CellSerializer {
public:
    CellSerializer(const SceneSerializer& scene, ShuffleSerializer& shuffles) : scene(scene), shuffles(shuffles) {}

    ObjectHandle DeserializeViewCell(const LevelNode& node, ObjectHandle parent);
    /// Of two cells with one name, the later.
    View::CellHandle Find(const std::string& name) const;
    bool HasCells() const { return !cellsByName.empty(); }

private:
    const SceneSerializer& scene;
    ShuffleSerializer& shuffles;
    std::map<std::string, View::CellHandle> cellsByName;
};

/// Reads clouds and the anchors that they list by id.
class GroupAnchorSerializer {
public:
    explicit GroupAnchorSerializer(const SceneSerializer& scene) : scene(scene) {}

    ObjectHandle DeserializeGroupAnchor(const LevelNode& node, ObjectHandle parent);
    ObjectHandle DeserializeCellGroup(const LevelNode& node, ObjectHandle parent);
    void AssignAnchorReferences() const;

private:
    const SceneSerializer& scene;
    std::map<int, Engine::Handle<View::GroupAnchor>> anchorsById;
    std::vector<std::pair<Engine::Handle<View::CellGroup>, std::vector<int>>> pendingAnchorIds;
};

/// Reads butterfly spawners, which list their cells by name and stay top objects of the scene.
class ButterflySpawnSerializer {
public:
    ObjectHandle DeserializeButterflySpawner(const LevelNode& node);
    void AssignCellReferences(const CellSerializer& cells) const;
    /// For a build that has failed.
    void DestroySpawners() const;

private:
    std::vector<std::pair<Engine::Handle<View::ButterflySpawner>, LevelNode>> spawners;
};

} // namespace Tessarine::Serialization
