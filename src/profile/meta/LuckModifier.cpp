/*
 * Nudges the player's luck after a game is won or lost, towards one target for a win and another
 * for a loss. The constructor subscribes to the game state, the two handlers hand their target to
 * MoveTowards, and Disable stops it all by removing both subscriptions.
 */
#include "profile/meta/LuckModifier.h"

#include "content/levels/LevelDescription.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"

#include <algorithm>

namespace Tessarine::Meta {

LuckModifier::LuckModifier(std::shared_ptr<ILuckValue> luck, IGameStateProvider& hub, float winFactor, float lossFactor,
                           float gain)
    : luckValue(std::move(luck)), gameState(hub), WinLuckFactor(winFactor), LossLuckFactor(lossFactor),
      LuckGain(std::clamp(gain, 0.0f, 1.0f))
{
    gameState.OnGameWon.Add(this, &LuckModifier::HandleOnGameWon);
    gameState.OnGameLost.Add(this, &LuckModifier::HandleOnGameLost);
    luckValue->SetPlayerLuck(
        std::clamp(luckValue->PlayerLuck(), std::min(winFactor, lossFactor), std::max(winFactor, lossFactor)));
}

void LuckModifier::Disable()
{
    gameState.OnGameWon.RemoveAll(this);
    gameState.OnGameLost.RemoveAll(this);
}

void LuckModifier::HandleOnGameWon()
{
    MoveTowards(WinLuckFactor);
    // A win is recorded before it has been shown, and so with the luck that it began with.
    if (const LevelDescription* level = gameState.Level()) {
        Progress().SetLuckForLevel(level->SceneFilename, luckValue->PlayerLuck());
    }
}

void LuckModifier::MoveTowards(float target)
{
    const float luck = luckValue->PlayerLuck();
    // With luck 0.2, target 0.6 and gain 0.25 the step is 0.4 * 0.25, so the luck becomes 0.3. A
    // pending cheat replaces the whole step, sign included, and is cleared below so that it counts
    // once.
    luckValue->SetPlayerLuck(luck + LuckGainCheat.value_or((target - luck) * LuckGain));
    LuckGainCheat.reset();
}

} // namespace Tessarine::Meta
