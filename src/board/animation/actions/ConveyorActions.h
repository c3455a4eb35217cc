#pragma once

#include "board/animation/Motion.h"
#include "board/animation/actions/GenericAction.h"
#include "board/model/structures/ShuffleNodeCollection.h"

namespace Tessarine::View {

/// One step of all the conveyor lanes of a movement layer.
class ShuffleAction final : public GenericAction<> {
public:
    ShuffleAction(ViewBoard& board, IBoardEvent* fence, std::vector<Model::ShuffleNodeCollection*> lanes);

private:
    struct MoveEntry {
        Model::ModelCell* cell = nullptr;
        /// It crosses the lane's seam, out of sight.
        bool isTeleporting = false;
        Slide slide;
    };

    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    std::vector<Model::ShuffleNodeCollection*> lanes;
    std::vector<MoveEntry> moves;
    float elapsedTime = 0;
    float duration = 0;
};

/// A conveyor lane turning round. Its cells stay where they are.
class ReverseShuffleDirectionAction final : public GenericAction<> {
public:
    ReverseShuffleDirectionAction(ViewBoard& board, IBoardEvent* fence, Model::ShuffleNodeCollection* lane);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override { board.EnableControl(); }

    Model::ShuffleNodeCollection* lane;
    Model::ShuffleNode::Direction newShuffleDirection;
    const IBoardEvent* turned = nullptr;
};

} // namespace Tessarine::View
