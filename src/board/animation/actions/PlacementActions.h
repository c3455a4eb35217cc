#pragma once

#include "board/animation/actions/GenericAction.h"
#include "board/model/recording/ActionRecords.h"

// The actions that make views appear in cells.
namespace Tessarine::View {

/// Shows a new piece in its cell at once.
class FillPieceAction final : public GenericAction<> {
public:
    FillPieceAction(ViewBoard& board, IBoardEvent* fence, const Model::ISpawnablePiece* kind, Model::ModelPiece* piece,
                    Model::ModelCell* at);

private:
    void OnStart() override;

    const Model::ISpawnablePiece* kind;
    Model::ModelCell* at;
    Model::ModelPiece* piece;
};

/// Shows a new fixture in its cell at once.
class FillFixtureAction final : public GenericAction<> {
public:
    FillFixtureAction(ViewBoard& board, IBoardEvent* fence, const Model::ISpawnableFixture* kind,
                      Model::ModelFixture* fixture, Model::ModelCell* at);

private:
    void OnStart() override;

    const Model::ISpawnableFixture* kind;
    Model::ModelCell* at;
    Model::ModelFixture* fixture;
};

/// Puts a new piece, hidden, on the stack above a spawn cell. The lowest of a stack holds the cell for a while.
class SpawnPieceAction final : public GenericAction<ISpawnAction> {
public:
    SpawnPieceAction(ViewBoard& board, IBoardEvent* fence, const Model::ISpawnablePiece* kind, Model::ModelPiece* piece,
                     Model::ModelCell* at, int spawnStack);

    void PatchPiece(const Model::ISpawnablePiece* newKind) override { kind = newKind; }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    const Model::ISpawnablePiece* kind;
    Model::ModelCell* at;
    Model::ModelPiece* piece;
    int spawnStack;
    float timeToWait;
};

/// Hands pieces to new cells without moving their pictures.
class ReparentAction final : public GenericAction<> {
public:
    ReparentAction(ViewBoard& board, IBoardEvent* fence, PieceMoveMap moves);

private:
    void OnStart() override;

    PieceMoveMap modelMoveMap;
};

} // namespace Tessarine::View
