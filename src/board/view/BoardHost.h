/*
 * Serves two interfaces of the rules with one object, so that the model and the transitions reach
 * the app, the profile and the scene without knowing them. It keeps no state beyond a reference to
 * the board.
 */
#pragma once

#include "board/model/IBoardHost.h"
#include "board/transitions/IBoardStage.h"
#include "board/view/ViewFwd.h"

namespace Tessarine::View {

/// Answers the rules' questions about the world around the board, from the running game.
class BoardHost final : public Model::IBoardHost, public Model::IBoardStage {
public:
    // Only stores the reference, so a host can be made before the model that will use it.
    explicit BoardHost(ViewBoard& board) : board(board) {}

    const Model::DescriptorArray& NoScrambleList() const override;
    float PortalHintDelay() const override;
    float AlchemySpreadSpeed() const override;
    bool IsHighDetail() const override;
    void IncrementCounter(const CounterDescription* counter) override;
    int FirstLimitUsed() const override;
    void SetLastUsedMoveCount(int count) override;
    void SendGameOver() override;
    void NotifyGameScoreFinalizing(bool won, int finalScore, int stars) override;
    void NotifyGameResetFromLoss() override;
    void NotifyScrambleFailed() override;
    void NotifyLastHurrahExplosionComplete() override;

    float CellWorldHeight(const Model::ModelCell& cell) const override;
    glm::vec2 FractionalXYToTransition(float x, float y) const override;
    // The callback may run after the call has returned, so what it captures must last until then.
    void LoadEffectPrefab(const std::string& conceptId, std::function<void(const IEffectPrefab*)> onLoaded) override;
    void NotifyScrambleBegin() override;

private:
    // Not owned. The board must outlive this host.
    ViewBoard& board;
};

} // namespace Tessarine::View
