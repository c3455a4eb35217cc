#pragma once

#include "board/model/ModelFwd.h"

#include <unordered_map>
#include <unordered_set>

namespace Testing {

namespace Model = Tessarine::Model;

/// Where a real view would be showing each piece by now. Actions wait on it as they do on real views, so work that is
/// recorded in an order that cannot be played hangs here too.
class ShadowView {
public:
    /// A disabled shadow keeps nothing and holds nobody up.
    explicit ShadowView(bool enabled) : enabled(enabled) {}

    /// A piece is shown in no cell while it is above a spawner.
    void Show(const Model::ModelPiece* piece, const Model::ModelCell* cell)
    {
        if (!enabled || !piece) {
            return;
        }
        Remove(piece);
        cellOfPiece[piece] = cell;
        if (cell) {
            pieceOfCell[cell] = piece;
        }
    }

    void Remove(const Model::ModelPiece* piece)
    {
        const auto shown = enabled ? cellOfPiece.find(piece) : cellOfPiece.end();
        if (shown == cellOfPiece.end()) {
            return;
        }
        if (PieceIn(shown->second) == piece) {
            pieceOfCell.erase(shown->second);
        }
        cellOfPiece.erase(shown);
    }

    /// The view of a fixture has been destroyed.
    void Retire(const Tessarine::IViewActionSource* source)
    {
        if (enabled) {
            retired.insert(source);
        }
    }

    bool IsRetired(const Tessarine::IViewActionSource* source) const { return enabled && retired.contains(source); }
    bool IsEnabled() const { return enabled; }
    bool IsShown(const Model::ModelPiece* piece) const { return !enabled || cellOfPiece.contains(piece); }
    std::size_t ShownPieces() const { return cellOfPiece.size(); }

    const Model::ModelPiece* PieceIn(const Model::ModelCell* cell) const
    {
        const auto shown = enabled ? pieceOfCell.find(cell) : pieceOfCell.end();
        return shown == pieceOfCell.end() ? nullptr : shown->second;
    }

private:
    bool enabled;
    std::unordered_set<const Tessarine::IViewActionSource*> retired;
    std::unordered_map<const Model::ModelPiece*, const Model::ModelCell*> cellOfPiece;
    std::unordered_map<const Model::ModelCell*, const Model::ModelPiece*> pieceOfCell;
};

} // namespace Testing
