#pragma once

#include "board/animation/actions/GenericAction.h"
#include "board/model/GameElementParameters.h"
#include "board/model/recording/ActionRecords.h"
#include "board/model/recording/GetBoardDelegates.h"

// The actions that clouds and buttercups play themselves; these only start them and wait.
namespace Tessarine::View {

class ButtercupAnimController;

/// A cloud gliding onto the anchor that it was dropped on.
class AnchorGroupAction final : public GenericAction<> {
public:
    AnchorGroupAction(ViewBoard& board, IBoardEvent* fence, const Model::AnchorGroupParameters& parameters);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    Model::AnchorGroupParameters parameters;
    Engine::Handle<CellGroup> group;
};

/// Lends board objects to a callback, for as long as that wants them.
class GetBoardAction final : public ViewAction<> {
public:
    GetBoardAction(ViewBoard& board, IBoardEvent* fence, const std::vector<IViewActionSource*>& targets,
                   GetBoardStartDelegate onStartAction);

    bool ViewIsReady() const override;

private:
    void ActivateView() override { ActivateInPlace(targets); }
    void OnStart() override;
    void OnUpdate(float /*deltaTime*/) override {}
    void OnFinish() override {}

    Engine::Handle<ViewBoard> board;
    std::vector<IViewActionSource*> targets;
    GetBoardStartDelegate onStartAction;
};

/// One petal of a buttercup snapping shut on the butterfly beside it.
class ButtercupCapturePieceAction final : public GenericAction<> {
public:
    ButtercupCapturePieceAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* buttercupLocation,
                                CaptureDirection captureDirection);

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    Model::ModelCell* buttercupLocation;
    CaptureDirection captureDirection;
    Engine::Handle<ButtercupAnimController> buttercupAnim;
};

/// A buttercup closing after its last possible capture.
class CloseButtercupAction final : public GenericAction<> {
public:
    CloseButtercupAction(ViewBoard& board, IBoardEvent* fence, Model::ModelCell* buttercupLocation)
        : GenericAction(board, fence), buttercupLocation(UseHandle(buttercupLocation))
    {
    }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    Model::ModelCell* buttercupLocation;
    Engine::Handle<ButtercupAnimController> buttercupAnim;
};

} // namespace Tessarine::View
