#pragma once

#include "board/model/scheduling/Reservation.h"
#include "board/view/ViewFwd.h"
#include "engine/util/OrderedMap.h"

#include <functional>
#include <unordered_map>

namespace Tessarine::View {

/// The maps between the model's objects and their views. A model object is the handle of its view.
class BoardHandles : public IViewHandles {
public:
    // From the model to the view: false for null and for an object without a view.
    CellHandle FromHandle(const Model::ModelCell* cell) const;
    PieceHandle FromHandle(const Model::ModelPiece* piece) const;
    FixtureHandle FromHandle(const Model::ModelFixture* fixture) const;
    Engine::Handle<ShuffleGroup> ShuffleGroupFromHandle(const Model::ShuffleNodeCollection* lane) const;
    Engine::Handle<CellGroup> CellGroupFromHandle(const Model::CloudNodeCollection* cloud) const;
    Engine::Handle<GroupAnchor> CellGroupAnchorFromHandle(const Model::CloudNodeAnchor* anchor) const;

    /// One entry for each model object, in order.
    template <class Models>
    auto FromHandles(const Models& models) const
    {
        std::vector<decltype(FromHandle(*std::begin(models)))> views;
        for (const auto* model : models) {
            views.push_back(FromHandle(model));
        }
        return views;
    }

    template <class T>
    bool IsBound(const T* model) const
    {
        return static_cast<bool>(FromHandle(model));
    }

    // From the view to the model: null for a view that is gone or unbound.
    Model::ModelCell* GetHandle(CellHandle cell) const;
    Model::ModelPiece* GetHandle(PieceHandle piece) const;
    Model::ModelFixture* GetHandle(FixtureHandle fixture) const;
    Model::CloudNodeCollection* GetHandle(Engine::Handle<CellGroup> group) const;
    Model::CloudNodeAnchor* GetHandle(Engine::Handle<GroupAnchor> anchor) const;
    /// Leaves out the cells that are not bound.
    Model::CellList GetHandles(const ViewCells& views) const;

    bool IsModeled(CellHandle cell) const { return GetHandle(cell) != nullptr; }
    bool IsModeled(PieceHandle piece) const { return GetHandle(piece) != nullptr; }
    bool IsModeled(FixtureHandle fixture) const { return GetHandle(fixture) != nullptr; }
    /// Only asks whether the cells still exist.
    static bool AreModeled(const ViewCells& views);

    // These list the bound views in the order in which they were bound.
    bool HasMappedShuffleGroups() const { return !ShuffleGroupHandleMap.empty(); }
    ViewCells ActiveCells() const { return CellHandleMap.Values(); }
    ViewCells QueryRect(bool constrainX, int minX, int maxX, bool constrainY, int minY, int maxY) const;
    /// By the views' own grid positions, which follow the model's only once its moves have been shown.
    CellHandle QueryXY(int x, int y) const;
    void RunCallbackOnEveryViewCell(const std::function<void(ViewCell&)>& callback) const;
    std::vector<Engine::Handle<CellGroup>> GetActiveCellGroups() const { return CellGroupHandleMap.Values(); }

    void BindViewToHandle(ViewCell& view, Model::ModelCell* model);
    /// Also names the model after the view and hands the view the model's countdown.
    void BindViewToHandle(ViewPiece& view, Model::ModelPiece* model);
    void BindViewToHandle(ViewFixture& view, Model::ModelFixture* model);

    // An unbound view keeps its action source, so that an action can still release it. Unbinding twice does no harm.
    void UnbindViewFromHandle(ViewCell& view);
    void UnbindViewFromHandle(ViewPiece& view);
    void UnbindViewFromHandle(ViewFixture& view);

    IViewActionTarget* FindTarget(const Model::ModelCell* cell) const override;
    IViewActionTarget* FindTarget(const Model::ModelPiece* piece) const override;
    IViewActionTarget* FindTarget(const Model::ModelFixture* fixture) const override;

protected:
    ~BoardHandles() = default;

    void ClearHandleMaps();

    Engine::OrderedMap<const Model::ModelCell*, CellHandle> CellHandleMap;
    std::unordered_map<const Model::ModelPiece*, PieceHandle> PieceHandleMap;
    std::unordered_map<const Model::ModelFixture*, FixtureHandle> FixtureHandleMap;
    Engine::OrderedMap<const Model::ShuffleNodeCollection*, Engine::Handle<ShuffleGroup>> ShuffleGroupHandleMap;
    Engine::OrderedMap<const Model::CloudNodeCollection*, Engine::Handle<CellGroup>> CellGroupHandleMap;
    Engine::OrderedMap<const Model::CloudNodeAnchor*, Engine::Handle<GroupAnchor>> AnchorHandleMap;
    // Cells, pieces and fixtures need no reverse map: each view knows its model.
    Engine::OrderedMap<Engine::Handle<CellGroup>, Model::CloudNodeCollection*> CellGroupHandleReverseMap;
    Engine::OrderedMap<Engine::Handle<GroupAnchor>, Model::CloudNodeAnchor*> AnchorHandleReverseMap;
};

} // namespace Tessarine::View
