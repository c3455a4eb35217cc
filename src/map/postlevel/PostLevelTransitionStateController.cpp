/*
 * Creates the post-level states in their configured order and runs one at a time. Initialize
 * stores the data and the callback and starts the first; each stateComplete then leads back to
 * GoToNextState until the order is used up and Complete calls the callback. All states of a run
 * get the same data.
 */
#include "map/postlevel/PostLevelTransitionStateController.h"

#include "features/charms/screens/chests/TreasureChestSpawner.h"
#include "features/constellations/screens/PostLevelConstellationsRewardsCheck.h"
#include "map/postlevel/PostLevelStates.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "services/ads/placements/PostLevelAdStates.h"
#include "store/promotions/map/PostLevelPromotionVisualEffects.h"

namespace Tessarine::Map {

std::shared_ptr<PostLevelTransitionState>
PostLevelTransitionStateController::PostLevelStateFactory::CreateState(MetagameDescription::PostLevelStates state)
{
    using enum MetagameDescription::PostLevelStates;
    switch (state) {
    case StarAnimations:
        return std::make_shared<PostLevelAnimateStars>();
    case ShowMapFennix:
        return std::make_shared<PostLevelShowMapFennix>();
    case ShowGameStartFennix:
        return std::make_shared<PostLevelShowGameStartFennix>();
    case FUE:
        return std::make_shared<PostLevelFUE>();
    case ConstellationsRewardsCheck:
        return std::make_shared<PostLevelConstellationsRewardsCheck>();
    case PromotionVisualEffects:
        return std::make_shared<PostLevelPromotionVisualEffects>();
    case ChangeIslandCheck:
        return std::make_shared<PostLevelChangeIsland>();
    case UnlockNextLevelNode:
        return std::make_shared<PostLevelUnockNextNode>();
    case IslandCompleteRewardCheck:
        return std::make_shared<PostLevelRewardCheck>();
    case ChestSpawn:
        return std::make_shared<PostLevelChestSpawn>();
    }
    return nullptr;
}

PostLevelTransitionStateController::PostLevelTransitionStateController(const MetagameDescription& description)
    : stateOrder(description.postLevelStateOrder)
{
}

void PostLevelTransitionStateController::Initialize(std::optional<StateData> data,
                                                    std::function<void()> completeCallback)
{
    // Ends a run still in progress. Its callback is replaced below without being called.
    Abort();
    onCompleteCallback = std::move(completeCallback);
    isActive = true;
    nextStateIndex = 0;
    stateData = data;
    if (stateData) {
        // Done before any state runs, so that the counter does not give the reward away during the
        // earlier ones.
        PostLevelRewardCheck::HoldBackCoins(*stateData);
    }
    GoToNextState();
}

void PostLevelTransitionStateController::GoToNextState()
{
    // The index moves on before Go is called, because Go can re-enter this method. Without data, a
    // first state that needs it completes inside Go, and the nested call finds the index at 1.
    while (nextStateIndex < stateOrder.size()) {
        // Held here as well: a state that is skipped is replaced while its Go still runs.
        if (const auto state = PostLevelStateFactory::CreateState(stateOrder[nextStateIndex++])) {
            currentState = state;
            state->stateComplete.Add(this, &PostLevelTransitionStateController::GoToNextState);
            state->Go(stateData);
            // Nothing may follow Go here: by now currentState can be a later state, or the run can
            // be over.
            return;
        }
    }
    Complete();
}

void PostLevelTransitionStateController::Complete()
{
    isActive = false;
    stateData.reset();
    currentState.reset();
    Metagame().SetReturningFromLevel(false);
    // The callback is taken out, and the run's fields are cleared, before it is called, so it can
    // start a new run without having its own callback wiped.
    if (const std::function<void()> onComplete = std::exchange(onCompleteCallback, nullptr)) {
        onComplete();
    }
}

void PostLevelTransitionStateController::Abort()
{
    // Emptied first, so the controller no longer points to the state while that cleans up.
    if (const auto state = std::exchange(currentState, nullptr)) {
        state->Abort();
    }
    isActive = false;
    stateData.reset();
}

void PostLevelTransitionStateController::SkipRemainingStates()
{
    if (isActive) {
        // Abort leaves onCompleteCallback in place, which is how Complete can still call it. The
        // isActive check keeps a finished run from completing twice.
        Abort();
        Complete();
    }
}

} // namespace Tessarine::Map
