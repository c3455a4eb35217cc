#pragma once

#include "board/model/ModelFwd.h"

#include <glm/vec3.hpp>

#include <functional>
#include <utility>
#include <vector>

namespace Tessarine {

/// One cell on the path of a cannon's shot. The view fires `Trigger` when the shot gets there.
struct CannonRecord {
    TriggerEvent* Trigger = nullptr;
    Model::ModelCell* Cell = nullptr;
    Model::ModelPiece* Piece = nullptr;
    Model::ModelFixture* Fixture = nullptr;
};

/// A cell taken off the board, with what it held.
struct CellAndPieceAndFixture {
    Model::ModelCell* Cell = nullptr;
    Model::ModelPiece* Piece = nullptr;
    Model::ModelFixture* Fixture = nullptr;
};

/// A cell added to the board.
struct CellAndPosition {
    Model::ModelCell* Cell = nullptr;
    int X = 0;
    int Y = 0;
};

/// Each cell with the piece that it receives.
using PieceMoveMap = std::vector<std::pair<Model::ModelCell*, Model::ModelPiece*>>;

/// Each cell with the cell whose place it takes.
using CellMoveMap = std::vector<std::pair<Model::ModelCell*, Model::ModelCell*>>;

/// A petal of a buttercup.
enum class CaptureDirection { Right, Left, Up, Down };

/// The neighbour that a petal faces, if there is one.
Model::ModelCell* CaptureDirectionToModelCell(const Model::ModelCell& buttercup, CaptureDirection direction);

/// A special gem going off.
struct GemDetonation {
    Model::ModelCell* Center = nullptr;
    /// Null when the gem survives its own detonation.
    Model::ModelPiece* Detonator = nullptr;
    Model::CellList Cells;
    const IEffectPrefab* EffectPrefab = nullptr;
    /// The effect of whatever set the gem off, such as a hammer.
    const IEffectPrefab* CausePrefab = nullptr;
    const Descriptor* InitiatorColor = nullptr;
    /// The place of this detonation in its chain.
    int SequenceNumber = 0;
    /// The special gems that it hits, which go off after it.
    Model::PieceList ChildDetonations;
};

using OnArrivedDelegate = std::function<void(int x, int y)>;
using OnFinishDelegate = std::function<void()>;

/// The flight of a super boost's animal across the board.
struct SuperBoostFlight {
    Model::CellList BlockingCells;
    /// Null when the animal could not be loaded.
    const IEffectPrefab* EffectPrefab = nullptr;
    bool PlayerInvoked = true;
    glm::vec3 SpawnPos{0.0f};
    Model::CellList HighlightCells;
    /// Told each grid position that the animal enters.
    OnArrivedDelegate OnArrived;
    OnFinishDelegate OnFinish;
    bool UberGem = true;
};

} // namespace Tessarine
