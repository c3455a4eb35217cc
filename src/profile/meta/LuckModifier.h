#pragma once

#include "app/flow/IGameStateProvider.h"
#include "profile/ILuckModifier.h"

#include <memory>

namespace Tessarine::Meta {

/// After each game, moves the luck a fraction of the way towards one value for a win, or another for a loss.
class LuckModifier final : public ILuckModifier, public Engine::Tracked {
public:
    /// Brings the luck within the two factors at once.
    LuckModifier(std::shared_ptr<ILuckValue> luck, IGameStateProvider& hub, float winFactor, float lossFactor,
                 float gain);

    void Disable() override;
    ILuckValue& GetLuckValue() const override { return *luckValue; }

    /// The next result adds this amount to the luck instead.
    void CheatOnce(float amount) { LuckGainCheat = amount; }

private:
    void HandleOnGameWon();
    void HandleOnGameLost(LossDescription* /*loss*/) { MoveTowards(LossLuckFactor); }
    void MoveTowards(float target);

    std::shared_ptr<ILuckValue> luckValue;
    IGameStateProvider& gameState;
    float WinLuckFactor;
    float LossLuckFactor;
    float LuckGain;
    std::optional<float> LuckGainCheat;
};

} // namespace Tessarine::Meta
