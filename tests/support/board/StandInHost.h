/*
 * Plays every outside role that a board needs, from asset loader and stage to clock, luck and game
 * state, mostly with fixed answers and empty notifications. The parts that a test can steer are
 * the downloads: they complete on the spot or are parked, and they deliver whatever Animal points
 * to.
 */
#pragma once

#include "board/model/IBoardHost.h"
#include "board/model/ModelCell.h"
#include "board/model/game/IModelGame.h"
#include "board/model/scheduling/Reservation.h"
#include "board/transitions/IBoardStage.h"

#include <functional>
#include <vector>

namespace Testing {

using namespace Tessarine;

/// The world around a board that is played without a window.
class StandInHost final : public Model::IBoardHost,
                          public Model::IBoardStage,
                          public Model::ILuckModel,
                          public Model::IGameStateProxy,
                          public Model::ITimeProvider,
                          public IViewHandles {
public:
    using LoadCallback = std::function<void(const IEffectPrefab*)>;

    /// What the super boosts' bundles deliver; null is a failed download.
    const IEffectPrefab* Animal = nullptr;

    /// While set, downloads wait in `Downloads` for the test to finish them.
    bool HoldDownloads = false;
    // The test calls these itself, with Animal for a success or with null for a failure, and
    // removes them.
    std::vector<LoadCallback> Downloads;

    Model::DescriptorArray NoScramble;
    int AutomaticScrambles = 0;

    void LoadEffectPrefab(const std::string&, LoadCallback onLoaded) override
    {
        if (HoldDownloads) {
            Downloads.push_back(std::move(onLoaded));
        } else {
            // The callback runs before this method returns, so the caller must be ready for it
            // when it asks.
            onLoaded(Animal);
        }
    }

    // Rows count downwards while height grows upwards, hence the sign: a cell in row 3 lies at
    // height -3.
    float CellWorldHeight(const Model::ModelCell& cell) const override { return static_cast<float>(-cell.Y); }
    glm::vec2 FractionalXYToTransition(float x, float y) const override { return {x, -y}; }
    void NotifyScrambleBegin() override { ++AutomaticScrambles; }

    const Model::DescriptorArray& NoScrambleList() const override { return NoScramble; }
    float PortalHintDelay() const override { return 0.75f; }
    float AlchemySpreadSpeed() const override { return 0.05f; }
    bool IsHighDetail() const override { return true; }
    void IncrementCounter(const CounterDescription*) override {}
    int FirstLimitUsed() const override { return 0; }
    void SetLastUsedMoveCount(int) override {}
    void SendGameOver() override {}
    void NotifyGameScoreFinalizing(bool, int, int) override {}
    void NotifyGameResetFromLoss() override {}
    void NotifyScrambleFailed() override {}
    void NotifyLastHurrahExplosionComplete() override {}

    // There is no luck value, so callers get null.
    const ILuckValue* Luck() const override { return nullptr; }

    void BeginScore(int) override {}
    void BeginGoal(GoalDescription*, int, int) override {}
    void BeginLimit(LimitDescription*, int, int) override {}
    void EndScore(int) override {}

    // Without a window no model object has a view to target, so the three lookups find nothing.
    IViewActionTarget* FindTarget(const Model::ModelCell*) const override { return nullptr; }
    IViewActionTarget* FindTarget(const Model::ModelPiece*) const override { return nullptr; }
    IViewActionTarget* FindTarget(const Model::ModelFixture*) const override { return nullptr; }
};

} // namespace Testing
