#pragma once

#include "map/postlevel/PostLevelTransitionState.h"

namespace Tessarine {

class ConstellationDescription;
class ConstellationsController;

/// Unlocks what a completed constellation still owes, such as an item that newer content has given it, and shows
/// that constellation's dialog.
class PostLevelConstellationsRewardsCheck final : public Map::PostLevelTransitionState {
public:
    static ConstellationsController& GetConstellationsController();
    static bool PlayerHasCompletedConstellation(ConstellationsController& controller, int position);
    static bool PlayerHasRewardForConstellation(const ConstellationDescription& description);
    static void AwardConstellationReward(int position);

    bool canRunWithoutStateData() const override { return true; }

protected:
    Engine::Routine RunStateCoroutine() override;

private:
    Engine::Routine ShowRewardDialog(const ConstellationDescription* description);
    void OnRewardDialogClosed() { playerHasAcceptedReward = true; }

    bool playerHasAcceptedReward = false;
};

} // namespace Tessarine
