#pragma once

namespace Tessarine::Model {

/// Picks the move to hint.
class IMoveChooser {
public:
    virtual ~IMoveChooser() = default;

    /// An index into moves sorted best first. One outside the range means no hint.
    virtual int Choose(int moveCount) = 0;
};

/// Picks by a mode that can change at any time. It draws from the engine's generator, so hints never disturb a seed.
class MoveChooser final : public IMoveChooser {
public:
    enum class Mode { WeightedRandomPick, BestPick, RandomPick, DisablePicking };

    explicit MoveChooser(Mode initialMode) : PickMode(initialMode) {}

    int Choose(int moveCount) override;

    Mode PickMode;
};

} // namespace Tessarine::Model
