/*
 * Builds the model side of a level from the views in the scene and records which model belongs to
 * which view. Models made here come from the board's arena, are attached to the board or to their
 * cell, and are then bound to the view; detaching undoes both steps. Once the cells exist,
 * ConnectModelCells settles their positions and portal links. Piece placers, shuffle lanes, cloud
 * anchors and cloud groups wait in pending lists until their inject method empties the list, and
 * anchors must be injected before the groups that look them up.
 */
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/portals/PortalVisualization.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/spawning/SpawnPaletteSequence.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "board/model/structures/ModelPiecePlacer.h"
#include "board/model/structures/ShuffleNodeCollection.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "engine/scene/SceneObject.h"

// How the views of a level get their models.

namespace Tessarine::View {

namespace {

// Copies the view's portal into the model's own types. A cell without a portal gives an empty
// optional, which ConnectModelCells passes on as null. The destinations must already be resolved,
// since they are read here as they stand.
std::optional<Model::PortalParameters> PortalOf(const ViewCell& cell)
{
    if (!cell.Portal) {
        return std::nullopt;
    }
    Model::PortalParameters portal{.Direction = static_cast<int>(cell.Portal->Direction),
                                   .IsDestination = cell.Portal->IsDestination};
    for (const Engine::Vec2 entrance : cell.Portal->Destinations) {
        portal.Destinations.push_back({entrance.x, entrance.y});
    }
    return portal;
}

/// The model needs closed tracks, so the end of an open chain jumps back to its beginning. Of several links to one
/// slot only the first counts.
void CloseTracks(const std::vector<Model::ShuffleNode*>& nodes)
{
    // The first node to claim a slot becomes its Prev. If A and B both lead to C and A comes
    // first, B loses its Next, ends its own chain and is closed separately below.
    for (Model::ShuffleNode* node : nodes) {
        if (node->Next && node->Next->Prev) {
            node->Next = nullptr;
        } else if (node->Next) {
            node->Next->Prev = node;
        }
    }
    // For A to B to C, only C lacks a Next: the walk back finds A, C leads on to A with a forward
    // teleport, and A leads back to C with a reverse one. A lone node is linked to itself. A ring
    // that is already closed has no such end and stays as it is. The walk always stops, because
    // after the first loop each Prev matches a Next, so no chain with an open end can run into a
    // ring.
    for (Model::ShuffleNode* last : nodes) {
        if (last->Next) {
            continue;
        }
        Model::ShuffleNode* first = last;
        while (first->Prev) {
            first = first->Prev;
        }
        last->Next = first;
        last->ForwardTeleport = true;
        first->Prev = last;
        first->ReverseTeleport = true;
    }
}

std::vector<Model::ShuffleNode*> CreateLane(ViewBoard& board, const ShuffleGroup& group)
{
    Engine::OrderedMap<Engine::Handle<Shuffle>, Model::ShuffleNode*> nodes;
    for (const Engine::Handle<Shuffle>& shuffle : group.Shuffles) {
        // Read from the world position, not from the cell's X and Y, so it does not depend on the
        // cell having set its location yet.
        const glm::ivec2 at = ViewCell::TransitionToXY(shuffle->Owner().Position());
        Model::ModelCell* cell = board.GetHandle(shuffle->Owner().Find<ViewCell>());
        nodes[shuffle] = board.Arena().New<Model::ShuffleNode>(cell, at.x, at.y, shuffle->Teleport,
                                                               shuffle->ReverseTeleport, shuffle->OffScreen);
    }
    // This needs a second pass, because a Next may point to a slot whose node is created later in
    // the first one.
    for (const auto& [shuffle, node] : nodes) {
        node->Next = nodes.ValueOr(shuffle->Next);
    }
    CloseTracks(nodes.Values());
    return nodes.Values();
}

} // namespace

// Asks for a rectangle of one square and answers only when exactly one cell lies there. An empty
// square and one shared by two cells both give an empty handle.
CellHandle ViewBoard::FindCell(int x, int y) const
{
    const Model::CellList cells = Model().QueryRect(true, x, x, true, y, y);
    return cells.size() == 1 ? FromHandle(cells.front()) : CellHandle();
}

// There are three cases. A spawn cell with its own sequence uses that one, freshly reset; a spawn
// cell without one shares SpawnSequencerUsed, which is not reset here; any other cell gets no
// spawner, and an override set on it is ignored.
void ViewBoard::AttachViewCell(ViewCell& view)
{
    Model::SpawnPaletteSequence* ownSequence = view.IsSpawnpoint ? view.SpawnSequencerOverride : nullptr;
    Model::SpawnPaletteSequence* spawner = ownSequence ? ownSequence : SpawnSequencerUsed;
    if (ownSequence) {
        ownSequence->Reset(randoms, Luck());
    }
    SetConnectivityDirty();
    AttachViewCell(view, arena.New<Model::ModelCell>(Model::ModelCellParameters{
                             .CellName = view.Owner().Name(),
                             .X = view.X,
                             .Y = view.Y,
                             .Spawner = view.IsSpawnpoint ? spawner : nullptr,
                             .SpawnSequencer = ownSequence,
                             .RandomSource = &randoms,
                             .Board = &Model(),
                             .AppendDescriptors = view.AppendDescriptors,
                             .AlchemyState = view.AlchemyState,
                             .BlockInitialSpawn = view.BlockInitialSpawn,
                         }));
}

// Both ways in end here: a cell whose model was just made from its view, and a cell made during
// play, whose existing model comes through ViewCell::OnDynamicCreate.
void ViewBoard::AttachViewCell(ViewCell& view, Model::ModelCell* cellModel)
{
    Model().AttachCell(cellModel);
    BindViewToHandle(view, cellModel);
}

void ViewBoard::DetachViewCell(ViewCell& view)
{
    SetConnectivityDirty();
    if (Model::ModelCell* cell = GetHandle(CellHandle(view))) {
        Model().DetachCell(cell);
        UnbindViewFromHandle(view);
    }
    // Pieces elsewhere may still refer to this cell, so each bound piece whose view is alive is
    // told to forget it. This runs even when the cell had no model.
    for (const auto& [model, piece] : PieceHandleMap) {
        if (piece) {
            piece->Forget(view);
        }
    }
}

void ViewBoard::SetSpawnerToDefault(ViewCell& view)
{
    Model::ModelCell* cell = GetHandle(CellHandle(view));
    if (cell && view.IsSpawnpoint) {
        // The null drops the cell's own sequence, which leaves it as AttachViewCell sets up a
        // spawn cell without an override.
        cell->SetSpawner(SpawnSequencerUsed, nullptr);
    }
}

// The cell must have its model already, which is why ViewCell::CreateModels attaches the cell
// before it asks its pieces for theirs. The piece is attached to the cell before Init, and the
// cell is submitted as dirty only once the piece is complete and bound.
void ViewBoard::CreateModelPiece(ViewPiece& piece, ViewCell& cell)
{
    const Model::ISpawnablePiece& kind = piece.Kind();
    auto* model = arena.New<Model::ModelPiece>(piece.MatchDescriptors, piece.BehaviorDescriptors,
                                               piece.CreateSequencer(), kind.ReplacementFixture(),
                                               kind.DetonationDamagePattern(), kind.DetonationEffectPrefab());
    cell.ModelCell()->AttachPiece(model);
    model->Init(Model(), nullptr, Model().MoveStamp());
    BindViewToHandle(piece, model);
    Model().SubmitDirtyCell(cell.ModelCell());
}

// The view is unbound in every case, but the cell is emptied only if it still holds this view's
// piece. If the model has already put another piece there, that one stays.
void ViewBoard::DestroyModelPiece(ViewPiece& piece, ViewCell& cell)
{
    Model::ModelCell* model = GetHandle(CellHandle(cell));
    // The model runs ahead of the view: by now the cell may hold another piece.
    if (model && model->Piece && model->Piece == piece.ModelPiece()) {
        model->DetachPiece();
    }
    UnbindViewFromHandle(piece);
}

void ViewBoard::CreateModelFixture(ViewFixture& fixture, ViewCell& cell)
{
    auto* model =
        arena.New<Model::ModelFixture>(fixture.BehaviorDescriptors, fixture.HitPoints, fixture.DamageAffinity);
    // The view gets its turn before the model is attached and initialised, so whatever it sets on
    // the model is in place when Init runs.
    fixture.OnModelCreated(*model);
    model->Name = fixture.Owner().Name();
    cell.ModelCell()->AttachFixture(model);
    model->Init(Model(), nullptr);
    BindViewToHandle(fixture, model);
    Model().SubmitDirtyCell(cell.ModelCell());
}

void ViewBoard::DestroyModelFixture(ViewFixture& fixture, ViewCell& cell)
{
    Model::ModelCell* model = GetHandle(CellHandle(cell));
    // The same rule as for pieces: a different fixture that has since taken the cell must not be
    // detached.
    if (model && model->Fixture && model->Fixture == fixture.ModelFixture()) {
        model->DetachFixture();
    }
    UnbindViewFromHandle(fixture);
}

void ViewBoard::ConnectModelCells()
{
    // Links are resolved by position, so every cell must know its own first.
    const ViewCells cells = ActiveCells();
    for (const CellHandle& cell : cells) {
        cell->SetLocation();
        cell->UpdateFixtureAnimationForLocation();
    }
    for (const CellHandle& cell : cells) {
        // This must come before PortalOf, because it fills the destinations that PortalOf copies.
        cell->UpdateTeleportLink();
        const std::optional<Model::PortalParameters> portal = PortalOf(*cell);
        // The portal parameters live only for this pass of the loop, so the pointer is valid only
        // during the call.
        cell->ModelCell()->ConnectModelCell(cell->X, cell->Y, portal ? &*portal : nullptr);
    }
}

// Only queues the request. The spawner must not be null and must live until InjectPiecePlacers,
// which dereferences it.
void ViewBoard::AttachPiecePlacer(ViewCells cells, Model::SpawnPaletteSequence* spawner, bool ignoreMatch)
{
    pendingPiecePlacers.push_back({std::move(cells), spawner, ignoreMatch});
}

void ViewBoard::InjectPiecePlacers()
{
    // The pending list is emptied before the loop starts, so no placer is injected twice, and one
    // added meanwhile waits for the next call.
    for (const PiecePlacer& placer : std::exchange(pendingPiecePlacers, {})) {
        // The sequence is a shared asset, and would otherwise go on from where the last level left it.
        Model::SpawnPaletteSequence& sequence = *placer.SpawnSequence;
        sequence.Reset(randoms, nullptr);
        Model().AttachPiecePlacer(arena.New<Model::ModelPiecePlacer>(Model().CommandFactory(), GetHandles(placer.Cells),
                                                                     sequence, sequence, randoms, placer.IgnoreMatch));
    }
}

void ViewBoard::InjectShuffleGroups()
{
    for (const Engine::Handle<ShuffleGroup>& group : std::exchange(pendingShuffleGroups, {})) {
        auto* lane = arena.New<Model::ShuffleNodeCollection>(CreateLane(*this, *group));
        Model().AttachShuffleGroup(lane, group->MovementLayer);
        ShuffleGroupHandleMap[lane] = group;
    }
}

void ViewBoard::InjectDragCellAnchors()
{
    for (const Engine::Handle<GroupAnchor>& anchor : std::exchange(pendingCellGroupAnchors, {})) {
        const glm::ivec2 at = ViewCell::TransitionToXY(anchor->Owner().Position());
        auto* model = arena.New<Model::CloudNodeAnchor>(at.x, at.y);
        Model().AttachDragCellAnchor(model);
        AnchorHandleMap[model] = anchor;
        AnchorHandleReverseMap[anchor] = model;
    }
}

void ViewBoard::InjectDragCellGroups()
{
    for (const Engine::Handle<CellGroup>& group : std::exchange(pendingCellGroups, {})) {
        const ObjectHandle parent = group->Owner().Parent();
        // A group belongs to the anchor on its parent object. Without a parent or a modeled anchor
        // there, it is left out of the model.
        Model::CloudNodeAnchor* anchor = parent ? GetHandle(parent->Find<GroupAnchor>()) : nullptr;
        if (!anchor) {
            continue;
        }
        auto* cloud = arena.New<Model::CloudNodeCollection>(Model().Host());
        for (Model::ModelCell* cell : GetHandles(group->ViewCells)) {
            // Nodes keep their offset from the anchor: a cell at (5, 7) under an anchor at (4, 6)
            // is stored as (1, 1). The shape of the group thus does not depend on where its anchor
            // lies.
            cloud->Nodes.push_back(arena.New<Model::CloudNode>(*cloud, cell, cell->X - anchor->X, cell->Y - anchor->Y));
        }
        Model().AttachDragCellGroup(cloud);
        CellGroupHandleMap[cloud] = group;
        CellGroupHandleReverseMap[group] = cloud;
        // Comes last, when the nodes and both maps are complete, so the group can already be found
        // from either side.
        cloud->AnchorTo(anchor);
    }
}

} // namespace Tessarine::View
