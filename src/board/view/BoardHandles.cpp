/*
 * Translates between model objects and the views that show them. From model to view it looks in
 * the maps, and a miss gives an empty handle. For cells, pieces and fixtures the way back reads
 * the view's own model pointer, but trusts it only if the map still leads from that model to the
 * same view. Binding therefore writes both sides, while unbinding erases the map entry alone and
 * leaves a stale pointer that the check rejects. Cell groups and their anchors are looked up in
 * reverse maps instead, and the grid queries filter the bound cells.
 */
#include "board/view/BoardHandles.h"

#include "board/model/ModelCell.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

// Searches with find rather than the index operator, so that asking about an unknown object never
// adds an entry for it.
template <class Map, class Key>
typename Map::mapped_type ViewIn(const Map& map, const Key* model)
{
    const auto found = map.find(model);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

} // namespace

CellHandle BoardHandles::FromHandle(const Model::ModelCell* cell) const
{
    return CellHandleMap.ValueOr(cell);
}

PieceHandle BoardHandles::FromHandle(const Model::ModelPiece* piece) const
{
    return ViewIn(PieceHandleMap, piece);
}

FixtureHandle BoardHandles::FromHandle(const Model::ModelFixture* fixture) const
{
    return ViewIn(FixtureHandleMap, fixture);
}

Engine::Handle<ShuffleGroup> BoardHandles::ShuffleGroupFromHandle(const Model::ShuffleNodeCollection* lane) const
{
    return ShuffleGroupHandleMap.ValueOr(lane);
}

Engine::Handle<CellGroup> BoardHandles::CellGroupFromHandle(const Model::CloudNodeCollection* cloud) const
{
    return CellGroupHandleMap.ValueOr(cloud);
}

Engine::Handle<GroupAnchor> BoardHandles::CellGroupAnchorFromHandle(const Model::CloudNodeAnchor* anchor) const
{
    return AnchorHandleMap.ValueOr(anchor);
}

// The handle is tested first, because a view that is gone cannot be asked for its model. The round
// trip then exposes stale pointers: if a model was bound to one view and later to another, the
// first still points at the model, but the map answers with the second, so the first yields null.
Model::ModelCell* BoardHandles::GetHandle(CellHandle cell) const
{
    return cell && FromHandle(cell->model) == cell ? cell->model : nullptr;
}

Model::ModelPiece* BoardHandles::GetHandle(PieceHandle piece) const
{
    return piece && FromHandle(piece->model) == piece ? piece->model : nullptr;
}

Model::ModelFixture* BoardHandles::GetHandle(FixtureHandle fixture) const
{
    return fixture && FromHandle(fixture->model) == fixture ? fixture->model : nullptr;
}

Model::CloudNodeCollection* BoardHandles::GetHandle(Engine::Handle<CellGroup> group) const
{
    return CellGroupHandleReverseMap.ValueOr(group);
}

Model::CloudNodeAnchor* BoardHandles::GetHandle(Engine::Handle<GroupAnchor> anchor) const
{
    return AnchorHandleReverseMap.ValueOr(anchor);
}

// The order is kept, but the result can be shorter than the input, so indices into the two lists
// need not match.
Model::CellList BoardHandles::GetHandles(const ViewCells& views) const
{
    Model::CellList cells;
    for (const CellHandle& view : views) {
        if (Model::ModelCell* cell = GetHandle(view)) {
            cells.push_back(cell);
        }
    }
    return cells;
}

// The pointer that Get returns serves as the condition. An empty list passes.
bool BoardHandles::AreModeled(const ViewCells& views)
{
    return std::ranges::all_of(views, &CellHandle::Get);
}

// Filters its own copy of the bound cells. Both bounds are inclusive, so 2 to 4 keeps 2, 3 and 4,
// and the limits of an axis that is not constrained are ignored.
ViewCells BoardHandles::QueryRect(bool constrainX, int minX, int maxX, bool constrainY, int minY, int maxY) const
{
    ViewCells cells = ActiveCells();
    std::erase_if(cells, [&](const CellHandle& cell) {
        return (constrainX && (cell->X < minX || cell->X > maxX)) || (constrainY && (cell->Y < minY || cell->Y > maxY));
    });
    return cells;
}

// Asks for a rectangle of one cell. While moves are being shown two views can claim the same
// position, and then the one bound first is returned.
CellHandle BoardHandles::QueryXY(int x, int y) const
{
    const ViewCells cells = QueryRect(true, x, x, true, y, y);
    return cells.empty() ? CellHandle() : cells.front();
}

// Walks a copy of the list, so the callback may bind or unbind cells without upsetting the loop.
void BoardHandles::RunCallbackOnEveryViewCell(const std::function<void(ViewCell&)>& callback) const
{
    for (const CellHandle& cell : ActiveCells()) {
        callback(*cell);
    }
}

void BoardHandles::BindViewToHandle(ViewCell& view, Model::ModelCell* model)
{
    view.model = model;
    CellHandleMap[model] = view;
}

// Binding a model again replaces its entry, which cuts off the earlier view. The view gets a bare
// pointer to the sequencer, which the model goes on owning.
void BoardHandles::BindViewToHandle(ViewPiece& view, Model::ModelPiece* model)
{
    model->Name = view.Owner().Name();
    view.model = model;
    PieceHandleMap[model] = view;
    view.SetSequencer(model->Sequencer.get());
}

void BoardHandles::BindViewToHandle(ViewFixture& view, Model::ModelFixture* model)
{
    view.model = model;
    FixtureHandleMap[model] = view;
}

// For a view that is already unbound, or whose model has since gone to another view, the lookup
// gives null and nothing is erased, so the newer binding survives.
void BoardHandles::UnbindViewFromHandle(ViewCell& view)
{
    CellHandleMap.erase(GetHandle(CellHandle(view)));
}

void BoardHandles::UnbindViewFromHandle(ViewPiece& view)
{
    PieceHandleMap.erase(GetHandle(PieceHandle(view)));
}

void BoardHandles::UnbindViewFromHandle(ViewFixture& view)
{
    FixtureHandleMap.erase(GetHandle(FixtureHandle(view)));
}

IViewActionTarget* BoardHandles::FindTarget(const Model::ModelCell* cell) const
{
    return FromHandle(cell).Get();
}

IViewActionTarget* BoardHandles::FindTarget(const Model::ModelPiece* piece) const
{
    return FromHandle(piece).Get();
}

IViewActionTarget* BoardHandles::FindTarget(const Model::ModelFixture* fixture) const
{
    return FromHandle(fixture).Get();
}

// The views keep their model pointers, but with the maps empty none of these resolves any more.
// Forward and reverse maps must be emptied together, or groups and anchors would still lead back
// to their old model objects.
void BoardHandles::ClearHandleMaps()
{
    CellHandleMap.clear();
    PieceHandleMap.clear();
    FixtureHandleMap.clear();
    ShuffleGroupHandleMap.clear();
    CellGroupHandleMap.clear();
    CellGroupHandleReverseMap.clear();
    AnchorHandleMap.clear();
    AnchorHandleReverseMap.clear();
}

} // namespace Tessarine::View
