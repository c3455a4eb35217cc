/*
 * Collects the cells picked for a boost and marks each one. A cell is tested against the rules and
 * the earlier picks, stored, and given a marker; a marker that can attach moves under the cell and
 * lifts its piece and fixture into higher render layers. Detaching puts both back and restores
 * their layers, and must come before the marker is destroyed. The indicator does not know how many
 * cells are needed: its user compares the count.
 */
#include "level/input/MultiSelectIndicator.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "board/elements/conveyors/Shuffle.h"
#include "board/model/ModelCell.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "board/view/decor/SetRenderLayer.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "level/boosts/effects/BoardEffects.h"

namespace Tessarine {

using View::CellHandle;
using View::SetRenderLayer;

void MultiSelectIndicator::Describe(Engine::Fields<MultiSelectIndicator>& fields)
{
    fields.Add("RequiresContiguousCells", &MultiSelectIndicator::RequiresContiguousCells);
    fields.Add("IndicatorPrefab", &MultiSelectIndicator::IndicatorPrefab);
    fields.Add("RequiresMatch", &MultiSelectIndicator::RequiresMatch);
    fields.Add("AllowDiagonals", &MultiSelectIndicator::AllowDiagonals);
    fields.Add("AllowEmptyCells", &MultiSelectIndicator::AllowEmptyCells);
}

bool MultiSelectIndicator::TryAddCell(CellHandle cell, View::ObjectHandle customMarker)
{
    if (!Accepts(cell)) {
        return false;
    }
    // The first pick sets what later ones must match, so this is read before the cell is added and
    // the list stops being empty.
    if (const Model::ModelPiece* piece = cell->ModelCell()->Piece; piece && CellSelection.empty()) {
        MatchDescriptors = piece->MatchDescriptors;
    }
    CellSelection.push_back(cell);
    return PlaceMarker(cell, customMarker ? customMarker : IndicatorPrefab);
}

bool MultiSelectIndicator::Accepts(CellHandle cell) const
{
    const Model::ModelCell* model = cell->ModelCell();
    // Refusing a cell already picked matters while dragging, as the same cell is offered again in
    // every frame the finger rests on it.
    if (!model || std::ranges::count(CellSelection, cell) > 0 || !Boost::SwapCellsEffect::CanChangePlace(*model)) {
        return false;
    }
    if (RequiresContiguousCells && !CellSelection.empty() && !AdjoinsLastPick(cell)) {
        return false;
    }
    if (cell->Owner().Find<View::Shuffle>() || (!AllowEmptyCells && !model->Piece)) {
        return false;
    }
    return !RequiresMatch || CellSelection.empty() ||
           (model->Piece && model->Piece->MatchDescriptors.Intersects(MatchDescriptors));
}

bool MultiSelectIndicator::AdjoinsLastPick(CellHandle cell) const
{
    // Only the latest pick counts, so the cells form a path: a neighbor of an earlier one is
    // refused.
    const CellHandle last = CellSelection.back();
    if (cell == last->Left() || cell == last->Right() || cell == last->Up() || cell == last->Down()) {
        return true;
    }
    // Cells are asked only for their upper diagonals, so the lower ones are tested from the other
    // side. If the new cell lies to the lower right, its UpperLeft is the last pick.
    return AllowDiagonals && (cell->UpperLeft() == last || cell->UpperRight() == last || last->UpperLeft() == cell ||
                              last->UpperRight() == cell);
}

bool MultiSelectIndicator::PlaceMarker(CellHandle cell, View::ObjectHandle markerTemplate)
{
    if (!markerTemplate) {
        return false;
    }
    const View::ObjectHandle marker = Instantiate(markerTemplate, cell->Position(), Engine::NO_ROTATION, Owner());
    // A marker without this component is not attached to the cell and lifts nothing, and Clear
    // does not find it.
    if (const auto lifter = marker->Find<MultiSelectIndicatorCell>()) {
        lifter->AttachCell(cell);
    }
    return true;
}

void MultiSelectIndicator::Clear()
{
    for (const CellHandle& cell : CellSelection) {
        // Markers are looked for under the cells, where AttachCell has put them. The selection
        // itself is not emptied.
        if (const auto marker = cell ? cell->Owner().FindInChildren<MultiSelectIndicatorCell>() : nullptr) {
            marker->OnOutroComplete();
        }
    }
}

void MultiSelectIndicatorCell::Describe(Engine::Fields<MultiSelectIndicatorCell>& fields)
{
    using Marker = MultiSelectIndicatorCell;
    fields.Add("gem", &Marker::gem);
    fields.Add("backgroundFixtureLayer", &Marker::backgroundFixtureLayer);
    fields.Add("gemLayer", &Marker::gemLayer);
    fields.Add("foregroundFixtureLayer", &Marker::foregroundFixtureLayer);
    fields.Add("defaultPieceRenderLayer", &Marker::defaultPieceRenderLayer);
    fields.Add("defaultFixtureRenderLayer", &Marker::defaultFixtureRenderLayer);
    fields.Method("DetachCell", &Marker::DetachCell);
    fields.Method("PlayOutro", &Marker::PlayOutro);
    fields.Method("OnOutroComplete", &Marker::OnOutroComplete);
}

void MultiSelectIndicatorCell::AttachCell(CellHandle newCell)
{
    cell = newCell;
    // Remembered here because the cell may hold something else by the time the marker lets go.
    piece = cell->Piece;
    fixture = cell->Fixture;
    cellScale = cell->Owner().LocalScale();
    Owner().SetParent(cell->Owner());
    Owner().SetPosition(cell->Position());
    if (piece) {
        Lift(piece->Owner(), defaultPieceRenderLayer, gemLayer);
    }
    if (fixture) {
        LiftFixture();
    }
}

void MultiSelectIndicatorCell::LiftFixture() const
{
    const auto layer = fixture->Owner().FindInChildren<SetRenderLayer>();
    // A fixture drawn above the pieces has to stay above the lifted gem. One drawn below, or
    // without a layer of its own, goes behind it.
    if (layer && layer->RenderLayer > defaultPieceRenderLayer) {
        Lift(fixture->Owner(), layer->RenderLayer, foregroundFixtureLayer);
    } else {
        Lift(fixture->Owner(), defaultFixtureRenderLayer, backgroundFixtureLayer);
    }
}

void MultiSelectIndicatorCell::Lift(Engine::SceneObject& object, RenderLayerTarget from, RenderLayerTarget to) const
{
    object.SetParent(gem, Engine::Keep::Local);
    // The difference is added to each part's offset, so the parts keep their order among
    // themselves. If the two layers were numbered 200 and 500, an offset of 5 would become 305.
    const int rise = Constants::GetNumericRenderLayer(0, to, 0) - Constants::GetNumericRenderLayer(0, from, 0);
    for (const auto& layer : object.FindAllInChildren<SetRenderLayer>(Engine::Inactive::Include)) {
        layer->UpdateLayerDetails(layer->RenderLayer, layer->LayerOffset + rise, layer->GetOrderInLayer());
    }
}

void MultiSelectIndicatorCell::DetachCell()
{
    // Makes a second call harmless: the animation may detach the cell first, and OnOutroComplete
    // then detaches again.
    if (!cell) {
        return;
    }
    cell->Owner().SetLocalScale(cellScale);
    if (piece) {
        // A hint that is nudging the gem lets go of it now, and not after it has been put in its place.
        App::EventManager().SendEvent(Events::BeginPieceMovement{piece});
        PutBack(piece->Owner());
    }
    if (fixture) {
        PutBack(fixture->Owner());
    }
    // Cleared last, since PutBack still needs the cell as the new parent.
    cell = {};
}

void MultiSelectIndicatorCell::PutBack(Engine::SceneObject& object) const
{
    // A cascade that was still running at the pick may have taken it elsewhere.
    if (object.IsWithin(Owner())) {
        object.SetParent(cell->Owner(), Engine::Keep::Local);
        object.SetLocalPosition({0, 0, 0});
    }
    // Scale and layers are reset even if the object has moved elsewhere, because Lift changed its
    // layers and they would otherwise stay raised.
    object.SetLocalScale(1);
    for (const auto& layer : object.FindAllInChildren<SetRenderLayer>(Engine::Inactive::Include)) {
        layer->ResetLayerDetails();
    }
}

void MultiSelectIndicatorCell::PlayOutro()
{
    // Only starts the animation. The gem goes back when DetachCell or OnOutroComplete is called,
    // both of which are registered by name.
    Owner().Find<Engine::Animator>()->Play(animOutro);
}

void MultiSelectIndicatorCell::OnOutroComplete()
{
    // Piece and fixture hang under this marker while lifted and would be destroyed along with it.
    DetachCell();
    Destroy(Owner());
}

} // namespace Tessarine
