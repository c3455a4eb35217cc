#pragma once

#include "app/Constants.h"
#include "board/view/ViewFwd.h"
#include "content/descriptors/DescriptorList.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine {

/// Collects the cells of a boost that needs several, and puts a marker on each.
class MultiSelectIndicator : public Engine::Component {
public:
    static void Describe(Engine::Fields<MultiSelectIndicator>& fields);

    /// Tells whether the cell was taken and marked. Without a custom marker it gets the usual one.
    bool TryAddCell(View::CellHandle cell, View::ObjectHandle customMarker);
    /// Removes the custom markers; the usual ones go with this object.
    void Clear();
    /// In the order of picking.
    const View::ViewCells& CurrentSelection() const { return CellSelection; }

    bool RequiresContiguousCells = false;
    bool AllowDiagonals = false;
    bool RequiresMatch = false;
    bool AllowEmptyCells = true;

private:
    bool Accepts(View::CellHandle cell) const;
    bool AdjoinsLastPick(View::CellHandle cell) const;
    bool PlaceMarker(View::CellHandle cell, View::ObjectHandle markerTemplate);

    View::ObjectHandle IndicatorPrefab;
    View::ViewCells CellSelection;
    /// The colours of the first picked piece.
    DescriptorList MatchDescriptors;
};

/// A marker that lifts its cell's piece and fixture into itself, so that its animation carries them.
class MultiSelectIndicatorCell : public Engine::Component {
public:
    static constexpr std::string_view animOutro = "cellswapper_fx_exit";

    static void Describe(Engine::Fields<MultiSelectIndicatorCell>& fields);

    void AttachCell(View::CellHandle newCell);
    /// Puts back what was lifted. Does nothing without a cell.
    void DetachCell();
    void PlayOutro();
    void OnOutroComplete();

private:
    void Lift(Engine::SceneObject& object, RenderLayerTarget from, RenderLayerTarget to) const;
    void LiftFixture() const;
    void PutBack(Engine::SceneObject& object) const;

    View::CellHandle cell;
    View::PieceHandle piece;
    View::FixtureHandle fixture;
    Engine::Vec3 cellScale{1};

    /// The child that holds what is lifted.
    View::ObjectHandle gem;
    RenderLayerTarget backgroundFixtureLayer = RenderLayerTarget::Default;
    RenderLayerTarget gemLayer = RenderLayerTarget::Default;
    RenderLayerTarget foregroundFixtureLayer = RenderLayerTarget::Default;
    RenderLayerTarget defaultPieceRenderLayer = RenderLayerTarget::GemBackground;
    RenderLayerTarget defaultFixtureRenderLayer = RenderLayerTarget::Background;
};

} // namespace Tessarine
