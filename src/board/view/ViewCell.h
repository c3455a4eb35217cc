#pragma once

#include "board/model/scheduling/Waypoints.h"
#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class Asset;
class Material;
} // namespace Engine

namespace Tessarine::Model {
class SpawnPaletteSequence;
} // namespace Tessarine::Model

namespace Tessarine::View {

/// One square of the board on screen, with the views of the piece and the fixture that it holds.
///
/// Grid rows grow downward and world y upward; grid (4, 6) lies at the world's origin.
class ViewCell : public Engine::Component, public IWaypoint {
public:
    static constexpr float CellSize = 1.0f;

    static void Describe(Engine::Fields<ViewCell>& fields);

    /// The grid position under a point of the world. Halves go to the even neighbour.
    static glm::ivec2 TransitionToXY(Engine::Vec2 worldPosition);
    static Engine::Vec3 XYToTransition(int x, int y);
    static Engine::Vec3 FractionalXYToTransition(float x, float y);

    /// Takes the grid position from the world position, and tells whether it has changed.
    bool SetLocation();
    /// Moves it onto the nearest square of its parent's grid.
    void SnapLocation();
    /// The cell has been moved: also updates its shade and the beat of its decorations.
    void LocationIsDirty();
    void UpdateFixtureAnimationForLocation();
    /// Resolves a portal exit's link coordinates to cells, once: the links then follow the cells.
    void UpdateTeleportLink();

    // The views of the model cell's neighbours; false at an edge.
    CellHandle Neighbor(int direction) const;
    CellHandle Up() const;
    CellHandle Right() const;
    CellHandle Down() const;
    CellHandle Left() const;
    CellHandle UpperLeft() const;
    CellHandle UpperRight() const;

    // The only ways in and out of a cell. They keep the world position; detaching from an empty cell does nothing.
    void AttachPiece(PieceHandle piece);
    void DetachPiece();
    void AttachFixture(FixtureHandle fixture);
    void DetachFixture();

    /// Binds a cell that is made during play.
    void OnDynamicCreate(Model::ModelCell* modelCell);
    void UpdateAlchemyState(Model::AlchemyStateDescription newState);
    /// Passes the message "OnTouch" on to the fixture and the piece.
    void OnTouch();
    void ResetSpawnerToDefault();
    /// The waypoint that many cells above a spawn cell; null for other cells and beyond 80.
    SpawnWaypoint* GetSpawnWaypoint(int index);

    /// Null until the cell has been bound.
    Model::ModelCell* ModelCell() const { return model; }
    IViewAction* CurrentAction() const;

    IViewActionSource& ActionSource() override;
    Engine::Vec3 Position() const override;
    std::string WaypointName() const override;
    /// Pieces come out of this cell's portal.
    bool HasTeleportLink() const override;

    int X = 0;
    int Y = 0;
    /// The shade of the chequer, 0 or 1.
    int BackgroundColor = 0;
    PieceHandle Piece;
    FixtureHandle Fixture;
    Engine::Handle<PortalVisualization> Portal;
    /// For a portal exit: its entrances, as the level names them and as cells. One that crumbles away turns false.
    std::vector<glm::ivec2> TeleportLinksCoords;
    ViewCells TeleportLinks;

    bool IsSpawnpoint = false;
    bool IsButterflyEscape = false;
    bool IsAccordionCell = false;
    /// The player may swap here. Other cells are not drawn.
    bool AllowSwap = true;
    bool BlockInitialSpawn = false;
    /// Carried by level files; play reads neither.
    bool AllowDiagonalFills = true;
    bool LonerCellOkay = false;
    Model::SpawnPaletteSequence* SpawnSequencerOverride = nullptr;
    Model::DescriptorArray AppendDescriptors;
    Model::AlchemyStateDescription AlchemyState = Model::AlchemyStateDescription::Disabled;
    /// A tutorial sequence or an item: once the player has it, the level's piece in this cell is left out.
    const Engine::Asset* IfUnlockedDestroyPiece = nullptr;

protected:
    void OnEnable() override;
    void OnFirstRun() override;
    void OnDestroy() override;

private:
    friend class BoardHandles;

    void ChooseBackgrounds();
    void ShowBackground();
    void ShowButterflyEscape();
    void CreateModels();
    /// The piece and the fixture are about to part.
    void SeparatePieceFromFixture();
    void FillPocket();

    Model::ModelCell* model = nullptr;
    std::vector<Engine::Material*> backgroundMaterials;
    /// They live in the level's arena, since actions queue on them.
    std::vector<SpawnWaypoint*> spawnWaypoints;
    ObjectHandle alchemyStatePrefabInstance;
};

} // namespace Tessarine::View
