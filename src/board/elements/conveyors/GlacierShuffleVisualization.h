#pragma once

#include "board/elements/conveyors/CurrentTile.h"
#include "board/elements/conveyors/ShuffleVisualization.h"
#include "engine/util/OrderedMap.h"
#include "engine/util/OrderedSet.h"

namespace Tessarine::View {

/// Draws conveyors as ice floes that drift on water. Its tiles sit on the corners of cells, so that sixteen of them
/// give any shape a smooth edge.
class GlacierShuffleVisualization : public ShuffleVisualization {
public:
    enum class TileSet { Ice, Water };

    /// A convex tile is named for its one covered quarter, a concave one for its one bare quarter.
    enum class SpriteType {
        Full,
        ConvexNE,
        ConvexSE,
        ConvexSW,
        ConvexNW,
        HalfE,
        HalfS,
        HalfW,
        HalfN,
        ConcaveNE,
        ConcaveSE,
        ConcaveSW,
        ConcaveNW,
        DiagonalNESW,
        DiagonalNWSE,
        None,
    };

    struct SpriteInfo {
        static void Describe(Engine::Fields<SpriteInfo>& fields);

        TileSet Set = TileSet::Ice;
        SpriteType Type = SpriteType::Full;
        ObjectHandle TilePrefab;
        Engine::Vec3 Rotation{};
        Engine::Vec3 PositionOffset{};
        Engine::Vec3 Scale{1};
    };

    static void Describe(Engine::Fields<GlacierShuffleVisualization>& fields);

    float GetShuffleDuration() const override;
    void ConnectShuffleGroup(ShuffleGroup& group) override;
    void DisconnectShuffleGroup(ShuffleGroup& group) override;
    void SetShuffleGroupVisuals(ShuffleGroup& group) override;
    void BeginMovement(ShuffleGroup& group) override;
    void EndMovement(ShuffleGroup& group) override;
    ObjectHandle GetVisualizationAt(int x, int y) const override { return visualizationByCell.ValueOr({x, y}); }
    IBoardEvent* VisualizeDirectionChange(ShuffleGroup& group, ShuffleDirection newDirection) override;

private:
    /// The covered grid positions, each with the object that its tiles go under.
    using Cover = Engine::OrderedMap<glm::ivec2, ObjectHandle>;

    void LayIce(const ShuffleGroup& group);
    /// Each cell gets a floe of its own, since neighbours part where their lane bends.
    void BreakIce(const ShuffleGroup& group);
    void LayArrows(ShuffleGroup& group) const;
    void LayWater(const ShuffleGroup& group);
    void LayOut(TileSet set, const Cover& cover, float z);
    void MakeTile(TileSet set, const Cover& cover, glm::ivec2 corner, float z, ObjectHandle parent);
    void SetUpBobMotion(const ShuffleGroup& group) const;

    ObjectHandle bobMotionPrefab;
    /// Points to the right.
    Engine::Handle<CurrentTile> arrowPrefab;
    /// A corner whose type has no definition stays bare.
    std::vector<SpriteInfo> spriteDefinitions;

    Engine::OrderedMap<glm::ivec2, ObjectHandle> visualizationByCell;
    Engine::OrderedSet<glm::ivec2> skinnedShuffleLocations;
    std::vector<Engine::Handle<ShuffleGroup>> allGroupsWithGlacierVisualization;
    Engine::OrderedSet<Engine::Handle<ShuffleGroup>> groupsToDraw;
};

} // namespace Tessarine::View
